#include "boot/play.h"

#include <cstdio>
#include <filesystem>

#include "boot/command_line.h"
#include "boot/game_scene.h"
#include "engine/app/app.h"
#include "engine/base/json.h"
#include "engine/services/files.h"

namespace fs = std::filesystem;

int play(const CommandLine& line) {
  AppOptions options = line.app;
  auto within = [&](const char* path) { return fs::path(options.dataFolder) / path; };
  std::error_code error;
  if (options.dataFolder == "." && !fs::exists(within("res/config.json"), error))  // a desktop starts programs in any folder
    options.dataFolder = fs::read_symlink("/proc/self/exe", error).parent_path();
  if (!fs::is_regular_file(within("res/config.json"), error)) {
    std::fprintf(stderr, "There is no res/config.json in the folder \"%s\".\n", line.app.dataFolder.c_str());
    return 2;
  }
  options.title = "霞落青云";
  if (Json title = Json::parse(files::readPlace(within("res/config.json")).value_or(""))["title"])  // another game keeps its things apart
    options.title = options.folder = title.asText();
  options.icon = "res/icon.png";
  if (!app().start(options)) return 1;
  gameRestart(line.server);
  int code = app().run();
  app().stop();
  return code;
}
