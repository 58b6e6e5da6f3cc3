/*
 * Translates the program's arguments into window options, folders and a server address. Reading
 * stops at the first mistake, which is kept as a sentence in `error`, so the caller has to look at
 * that before it uses the other values.
 */
#include "boot/command_line.h"

#include <charconv>
#include <string_view>

#include "engine/base/find.h"

namespace {
// Parses a window size such as "1280x720". Returns false if it is invalid or smaller than 320x240.
bool readSize(std::string_view text, AppOptions& options) {
  // Both numbers are written straight into the options, so these may be changed even if the result
  // is false.
  const char* end = text.data() + text.size();
  auto [cross, badWidth] = std::from_chars(text.data(), end, options.width);
  // `cross` is compared with the end before it is read, because "1280" alone leaves nothing to
  // read there.
  if (badWidth != std::errc{} || cross == end || *cross != 'x') return false;
  auto [heightEnd, badHeight] = std::from_chars(cross + 1, end, options.height);
  // The height must reach the end of the text: "1280x720" passes, but "1280x720p" leaves a "p" and
  // fails.
  return badHeight == std::errc{} && heightEnd == end && options.width >= 320 && options.height >= 240;
}
}  // namespace

const char* CommandLine::usage() {
  return "client [--size WIDTHxHEIGHT] [--data FOLDER] [--user FOLDER] [--server HOST]\n"
         "  --size    the window in pixels; 1280x720 if not given\n"
         "  --data    where the folder res/ lies; beside the program or here if not given\n"
         "  --user    where settings and updates are kept; the usual place of this system if not given\n"
         "  --server  plays there instead of on the servers of this build: game.example.com, http://10.0.0.5:8080\n";
}

CommandLine::CommandLine(int count, char** arguments) {
  // An option added here also needs its own branch below, because the last branch takes whatever
  // is left for --size.
  constexpr std::string_view OPTIONS[] = {"--size", "--data", "--user", "--server"};
  // Argument 0 is the program itself.
  for (int i = 1; i < count && error.empty(); ++i) {
    std::string argument = arguments[i];
    if (argument == "--help") {
      help = true;
      continue;
    }
    // The order of the branches matters. The second one moves `i` on to the value, so the later
    // ones compare the name in `argument` but read the value from arguments[i].
    if (!contains(OPTIONS, argument)) error = "There is no option \"" + argument + "\".";
    else if (++i == count) error = argument + " needs a value.";
    else if (argument == "--data") app.dataFolder = arguments[i];
    else if (argument == "--user") app.userFolder = arguments[i];
    else if (argument == "--server") server = arguments[i];
    else if (!readSize(arguments[i], app)) error = "--size takes a width and a height such as 1280x720, and at least 320x240.";
  }
}
