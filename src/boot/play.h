#pragma once

struct CommandLine;
int play(const CommandLine& line);  // from the first picture to the last; the exit code
