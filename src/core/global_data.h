#pragma once
// Constants and global state of the running game: sizes, login, current map. The state of the player and of the features is in `models`
// (data/model/model.h).
#include <cstdint>
#include <string>
#include <vector>

#include "core/game_config.h"
#include "core/server_time.h"
#include "engine/base/geometry.h"

class RoleStateInfo;
class SceneInfo;

// State that is reset on log-out and when the connection is lost.
struct SessionData {
  bool firstUpdateTask = true, firstUpdateTitle = true;  // true until the first list has arrived
  int welcomeState = 2;                                  // state sent in WELCOME_AWARD; 2 = a new hero is to be welcomed
  bool isCheckCanUseItem = true;                         // false once every usable item in the bag has been offered to the player
  bool isShowQuickTip = true;                            // false suppresses the floating messages of notice()
  int characterChangePath = 0;                           // id of the monster that the local player looks like; 0 = the hero's own figure
};

struct GlobalData : SessionData {
  // Sizes, distances and times.
  static constexpr int UI_WIDTH = 960, UI_HEIGHT = 640;        // size that layouts are designed for; app().windowSize() may be larger
  static constexpr int GRID_SIZE = 40;                         // size of a cell of the walk grid, in scene pixels
  static constexpr int MAP_TILE_SIZE = 512;                    // size of a ground picture, in scene pixels
  static constexpr int BROST_WIDTH = 500, BROST_HEIGHT = 300;  // size of a map cell, in scene pixels; the server reports objects by cell
  static constexpr int EQUIPMENT_CAPCITY = 30;                 // positions 0 to 29 are worn equipment, those after them the bag
  static constexpr int commonCD = 600;                         // milliseconds between two skills
  static constexpr int monsterDeadTickCount = 60;              // frames for which a dead monster stays on the scene
  static constexpr int MAX_SIDEWAYS_OFFSET = 24;               // a fighter turns straight sideways to a foe who is hardly higher or lower
  static constexpr int PET_FOLLOW_DISTANCE = 130, PET_FOLLOW_MAXDISTANCE = 180;
  static constexpr int CHILD_FOLLOW_DISTANCE = 70, CHILD_FOLLOW_MAXDISTANCE = 120;
  static constexpr int speedOffset = 20;    // a speed from the server, divided by this, is in scene pixels per frame
  static constexpr int changeModeCD = 900;  // seconds before a changed fight mode can be set back to the peaceful one
  static constexpr int weekVersion = 50;    // protocol version

  // The build and the login.
  GameConfig config;
  std::string trunkType = "_vlmr";  // suffix of the folder with the interface's resources
  std::string sources;              // folder with the pictures of the distribution channel
  bool isExtImageLoaded = true;     // whether all extension packs of pictures are installed
  std::string bigVersion;
  int sdkId = 0;
  std::string serverName;
  bool isPay = true;              // on the chosen server
  bool eventsAlwaysOpen = false;  // timed events are open on any date and at any hour
  int64_t agentId = 0;
  std::string childChannel;
  std::string openId;
  std::vector<int> serverList;
  ServerTime openTime{}, combinedTime{};  // when the server was opened and merged
  ServerTime registerDate{};              // when the hero was created
  bool createRole = false;                // a hero has been created that was not yet reported to the SDK
  std::vector<std::string> lastPayList;   // the code of the SDK call for the latest payment, and the arguments

  // The map and the local player on it.
  int preMapId = 0, currentMapId = 0;      // 0 before the first map
  int preMapPath = 0, currentMapPath = 0;  // folder of the map's pictures and walk grid
  int currentCopyId = -1;                  // the dungeon that the player is in, -1 = none
  int lastCopyId = -1;                     // the dungeon of the latest map, even after the player has left it; -1 = none
  SceneInfo* sceneInfo = nullptr;          // all objects on the map
  RoleStateInfo* selfStateInfo = nullptr;  // state of the local player's figure; nullptr while it is on no map
  Point joystickDirection;                 // a vector of length 1; (0, 0) when released
  int securityType = 0;

  // The interface.
  bool isShowMainmenuBtn = false, isShowSkillBtn = false;

  void resetSession() { static_cast<SessionData&>(*this) = {}; }
  bool inSDK() const { return isRealSdk(sdkId); }
  bool isTaiWan() const { return sdkId == TAIWAN_SDK_ID; }
  bool isShenHe() const { return config.isShenHe(); }
};
inline GlobalData globalData;
