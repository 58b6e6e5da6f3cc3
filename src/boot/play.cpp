#include "boot/play.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>

#include "boot/command_line.h"
#include "boot/game_scene.h"
#include "engine/app/app.h"
#include "engine/app/problem.h"
#include "engine/base/json.h"
#include "engine/base/text.h"
#include "engine/draw/glyphs.h"
#include "engine/services/files.h"

namespace fs = std::filesystem;

namespace {
constexpr int NO_DISPLAY_CODE = 1, INCOMPLETE_CODE = 2;  // exit codes; the script ./play gives advice for NO_DISPLAY_CODE

// Prefers the resources beside the program to those in the current folder, because a desktop may start the program in any folder, even in
// that of another game.
std::string findDataFolder() {
  std::error_code error;
  fs::path beside = fs::read_symlink("/proc/self/exe", error).parent_path();
  return fs::exists(beside / "res/config.json", error) ? beside.string() : ".";
}
}  // namespace

std::string settingsFolder(std::string_view title) {
  constexpr int MAX_CHARACTERS = 60;  // a character has up to 4 bytes, and a file name may have 255
  std::string folder = utf8::substring(title, 0, MAX_CHARACTERS);
  std::ranges::replace(folder, '/', '_');
  if (folder.starts_with('.')) folder.front() = '_';
  return folder;
}

int play(const CommandLine& line) {
  AppOptions options = line.app;
  if (options.dataFolder.empty()) options.dataFolder = findDataFolder();
  auto config = files::readFromDisk(options.dataFolder + "/res/config.json");
  if (!config) {
    std::fprintf(stderr, "There is no res/config.json in the folder \"%s\".\n", options.dataFolder.c_str());
    showProblem(options.title, "游戏文件不完整：程序旁边缺少 res 文件夹。\nThe folder res/ is missing. It belongs beside the program.");
    return INCOMPLETE_CODE;
  }
  // Games with another title have a settings folder of their own.
  if (std::string title = Json::parse(*config)["title"].asText(); !title.empty()) {
    options.title = title;
    options.folder = settingsFolder(title);
  }
  options.icon = "res/icon.png";
  if (!app().start(options)) return openFont(options.font) ? NO_DISPLAY_CODE : INCOMPLETE_CODE;
  gameRestart(line.server);
  int code = app().run();
  app().stop();
  return code;
}
