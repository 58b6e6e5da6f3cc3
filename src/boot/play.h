#pragma once

#include <string>
#include <string_view>

struct CommandLine;
int play(const CommandLine& line);                   // runs the whole program; returns the exit code
std::string settingsFolder(std::string_view title);  // name of the settings folder for a game with this title
