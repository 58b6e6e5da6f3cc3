#pragma once
// Writes lines to the console. Never log passwords, tokens or payment data.
#include <functional>
#include <string>
#include <string_view>

void logLine(std::string_view line);
// Logs only the first line about a subject, such as a missing picture or an unknown message type.
void logOnce(std::string_view about, std::string_view line);
// Sends all lines to `sink` instead of the console, for tests. An empty function goes back to the console.
void setLogSink(std::function<void(std::string_view)> sink);
void resetLogOnce();  // logOnce() starts anew, for the next test
