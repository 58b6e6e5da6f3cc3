#pragma once

#include <string>
#include <string_view>

struct CommandLine;
int play(const CommandLine& line);                   // from the first picture to the last; the exit code
std::string settingsFolder(std::string_view title);  // the name of a game's own folder
