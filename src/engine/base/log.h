#pragma once
// Lines for the console. They name things; they never hold passwords, tokens or payment data.
#include <functional>
#include <string>
#include <string_view>

void logLine(std::string_view line);
// Logs a line about a thing only the first time: missing pictures, unknown message types.
void logOnce(std::string_view about, std::string_view line);
// Tests listen to what is logged. An empty function gives the lines back to the console.
void logTo(std::function<void(std::string_view)> sink);
void forgetLoggedOnce();  // for the next test
