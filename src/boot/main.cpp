/*
 * Answers a help request on stdout with code 0, then a parse error on stderr with 2, and otherwise
 * starts play().
 */
#include <cstdio>

#include "boot/command_line.h"
#include "boot/play.h"

int main(int count, char** arguments) {
  CommandLine line(count, arguments);
  if (line.help) {
    std::fputs(CommandLine::usage(), stdout);
    return 0;
  }
  if (!line.error.empty()) {
    std::fprintf(stderr, "%s\n%s", line.error.c_str(), CommandLine::usage());
    return 2;
  }
  return play(line);
}
