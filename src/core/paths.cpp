/*
 * Composes the paths of resources by putting ids and names into fixed patterns. The interface's
 * paths all start from getUIPath(), so they follow the value that globalData.trunkType has at the
 * time of the call. Apart from getPlatFromPath() and its caller, the functions return a path
 * without asking whether the file exists.
 */
#include "core/paths.h"

#include "core/global_data.h"
#include "engine/base/text.h"
#include "engine/services/files.h"

namespace paths {
// Ends with a slash so that callers can append a file name directly: with "_vlmr" the result is
// "res/GameUI_vlmr/".
std::string getUIPath() { return formatText("res/GameUI%s/", globalData.trunkType); }
std::string getUIDataPath() { return getUIPath() + "ui.data"; }
std::string getUIJson(std::string_view name) { return formatText("%s%s.ExportJson", getUIPath(), name); }
std::string getUISource(std::string_view file) { return getUIPath().append(file); }
std::string getNpcHead(int64_t id) { return formatText("%snpchead/%s.png", getUIPath(), id); }
std::string getPlatFromPath(std::string_view folder, std::string_view file) {
  std::string pathInFolder = formatText("res/image/platForm/%s/%s", folder, file);
  // An empty folder means that the channel has no pictures of its own, so the default is taken
  // without a search.
  if (!folder.empty() && files::exists(pathInFolder)) return pathInFolder;
  return formatText("res/image/platForm/default/%s", file);
}
// With this folder the search and the fallback lead to the same path, so the result does not
// depend on the channel.
std::string getCreateRolePlatFromPath(std::string_view file) { return getPlatFromPath("default", file); }

std::string getMapConfigPath(std::string_view mapPath) { return formatText("res/image/map/%s/data.txt", mapPath); }
std::string getMapPiecePath(std::string_view mapPath, int row, int column) {
  return formatText("res/image/map/%s/%s_%s.jpg", mapPath, row, column);
}
std::string getCharacterPath(std::string_view kind, std::string_view file) { return formatText("res/image/%s/%s", kind, file); }
std::string getEffectPath(std::string_view file) {  // called for every hit, so it avoids the slower formatText()
  constexpr std::string_view FOLDER = "res/image/effects/";
  std::string path;
  // Reserving the full length first means that the two appends need at most one allocation.
  path.reserve(FOLDER.size() + file.size());
  path.append(FOLDER).append(file);
  return path;
}
std::string getEffectPicPath(int64_t picture, int number) {
  constexpr int64_t FIRST_FRAME_NUMBER = 1000;
  // Frame numbers in the names start at 1000 while `number` starts at 1, hence the -1: picture 12
  // gives "7_12_1000" for number 1 and "7_12_1002" for number 3.
  return "7_" + std::to_string(picture) + "_" + std::to_string(FIRST_FRAME_NUMBER + number - 1);
}
std::string getDisplayItemPath(std::string_view folder, std::string_view iconFile) {
  return formatText("res/image/goods/%s/%s", folder, iconFile);
}
std::string getMonsterHead(int64_t id) { return formatText("res/image/monsterhead/%s.png", id); }
std::string getTitleImgPath(std::string_view id) { return formatText("res/image/title/%s.png", id); }
std::string getFabaoImgPath(std::string_view picture) { return formatText("res/image/fabao/%s.png", picture); }
std::string getBuffImgPath(std::string_view picture) { return formatText("res/image/buff/%s.jpg", picture); }
std::string getMusicPath(std::string_view id) { return formatText("res/music/%s.mp3", id); }
// Does not treat 0 specially: it gives "res/music/0.mp3", so callers must filter out ids that mean
// no sound.
std::string getMusicPath(int64_t id) { return getMusicPath(std::to_string(id)); }
}  // namespace paths
