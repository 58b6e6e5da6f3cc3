#pragma once
// Plain facts of the running game: its measures, the login, the map. The state of the player and of the features is in `models`
// (data/model/model.h).
#include <cstdint>
#include <string>
#include <vector>

#include "core/game_config.h"
#include "engine/base/geometry.h"

class RoleStateInfo;
class SceneInfo;

// What lasts from the login to the log-out or to a lost connection.
struct SessionData {
  bool firstUpdateTask = true, firstUpdateTitle = true;  // until their first list
  int welcomeState = 2;
  bool isCheckCanUseItem = true;  // false: all that lies in the bag was offered
  bool isShowQuickTip = true;     // false silences every quick tip
  int characterChangePath = 0;    // a look that the own figure is forced into; 0 = none
};

struct GlobalData : SessionData {
  // Measures of the game.
  static constexpr int UI_WIDTH = 960, UI_HEIGHT = 640;        // what layouts are drawn for; app().windowSize() may be larger
  static constexpr int GRID_SIZE = 40;                         // a cell of the walk grid, in scene pixels
  static constexpr int MAP_TILE_SIZE = 512;                    // a picture of the ground, in scene pixels
  static constexpr int BROST_WIDTH = 500, BROST_HEIGHT = 300;  // a cell of the area that the server reports on
  static constexpr int EQUIPMENT_CAPCITY = 30;                 // places 0 to 29 hold worn equipment, the bag follows
  static constexpr int commonCD = 600;                         // milliseconds between two skills
  static constexpr int monsterDeadTickCount = 60;              // frames that a dead monster stays on the scene
  static constexpr int BESIDE = 24;                            // whose foe is no higher or lower looks to the side: others see it alike
  static constexpr int pickupRadius = 20000;                   // scene pixels within which a drop is taken without walking
  static constexpr int PET_FOLLOW_DISTANCE = 130, PET_FOLLOW_MAXDISTANCE = 180;
  static constexpr int CHILD_FOLLOW_DISTANCE = 70, CHILD_FOLLOW_MAXDISTANCE = 120;
  static constexpr int speedOffset = 20;    // a speed from the server, divided by this, is the scene speed
  static constexpr int changeModeCD = 900;  // seconds from a change of the fight mode to the peaceful one
  static constexpr int weekVersion = 50;    // of the protocol

  // The build and the login.
  GameConfig config;
  std::string trunkType = "_vlmr";  // suffix of the interface's folder
  std::string sources;              // the channel's folder of pictures
  bool isExtImageLoaded = true;     // all extension packs of pictures are installed
  std::string bigVersion;
  int sdkId = 0;
  std::string shortAccount;  // as the player knows it: without the channel's prefix
  std::string serverName;
  bool isPay = true;        // payment is open on the chosen server
  bool alwaysOpen = false;  // its timed events take players at any hour
  int64_t agentId = 0;
  std::string childChannel;
  std::string openId;
  std::vector<int> serverList;             // servers merged into this one
  int64_t openTime = 0, combinedTime = 0;  // of the server, in seconds
  int64_t registerDate = 0;                // of the role, in milliseconds
  bool createRole = false;                 // made in this run and not yet reported
  std::vector<std::string> lastPayList;

  // The map and the own player on it.
  int preMapId = 0, currentMapId = 0;       // 0: none yet
  int preMapPath = 0, currentMapPath = 0;   // folder of the map's pictures and walk grid
  int currentCopyId = -1, lastCopyId = -1;  // the second at the last entering of a map; -1 outside of copies
  SceneInfo* sceneInfo = nullptr;           // all that is on the map
  RoleStateInfo* selfStateInfo = nullptr;   // of the own figure, while it is on a map
  Point padWay;                             // where the pad leads on the map, one pixel far; none = released
  int securityType = 0;

  // The interface.
  bool isShowMainmenuBtn = false, isShowSkillBtn = false;

  void endSession() { static_cast<SessionData&>(*this) = {}; }
  bool inSDK() const { return sdkId != 0 && sdkId != 9999999; }
  bool isTaiWan() const { return sdkId == 32; }
  bool isShenHe() const { return config.isShenHe(); }
};
inline GlobalData globalData;
