#pragma once
// Paths of the resource files.
#include <cstdint>
#include <string>
#include <string_view>

namespace paths {
inline std::string getConfigPath() { return "res/data/tepu.txt"; }  // the data tables
inline std::string getLanguagePath() { return "res/data/yuyanbao.txt"; }
inline std::string getDescriptPath() { return "res/data/descriptC.txt"; }
inline std::string getRandomNamePath() { return "res/data/phRandomNick.txt"; }
// The file contains the number of the latest installed pack of pictures.
inline std::string getImageConfig() { return "res/image/imageConfig.txt"; }

// The name of the interface's folder ends with globalData.trunkType.
std::string getUIPath();
std::string getUIDataPath();
std::string getUIJson(std::string_view name);
std::string getUISource(std::string_view file);  // a picture, such as "outPic/welcome.png"
std::string getNpcHead(int64_t id);
std::string getPlatFromPath(std::string_view folder, std::string_view file);  // falls back to the folder "default"
std::string getCreateRolePlatFromPath(std::string_view file);

std::string getMapConfigPath(std::string_view mapPath);
std::string getMapPiecePath(std::string_view mapPath, int row, int column);
std::string getCharacterPath(std::string_view kind, std::string_view file);  // "player", "monster", "npc" ...
std::string getEffectPath(std::string_view file);
std::string getEffectPicPath(int64_t picture, int number);  // name of a frame without ".png"; `number` counts from 1
std::string getDisplayItemPath(std::string_view folder, std::string_view iconFile);
std::string getMonsterHead(int64_t id);
std::string getTitleImgPath(std::string_view id);
std::string getFabaoImgPath(std::string_view picture);
std::string getBuffImgPath(std::string_view picture);
std::string getMusicPath(std::string_view id);  // such as "Sound1001" or "1001"
std::string getMusicPath(int64_t id);
}  // namespace paths
