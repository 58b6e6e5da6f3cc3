#include "boot/play.h"

#include <cstdio>
#include <filesystem>

#include "boot/command_line.h"
#include "boot/game_scene.h"
#include "engine/app/app.h"

int play(const CommandLine& line) {
  if (!std::filesystem::is_regular_file(std::filesystem::path(line.app.dataFolder) / "res/config.json")) {
    std::fprintf(stderr, "There is no res/config.json in the folder \"%s\".\n", line.app.dataFolder.c_str());
    return 2;
  }
  AppOptions options = line.app;
  options.title = "霞落青云";
  options.icon = "res/icon.png";
  if (!app().start(options)) return 1;
  gameRestart(line.server);
  int code = app().run();
  app().stop();
  return code;
}
