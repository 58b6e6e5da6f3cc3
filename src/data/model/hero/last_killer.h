#pragma once
// Who killed the own player last. No message of the server tells it yet.
#include <cstdint>
#include <string>

#include "data/model/model.h"

struct LastKiller {
  int64_t killSelfId = 0;
  int killSelfType = 0;  // a SceneObjType
  std::string killSelfName;
  int killSelfServer = 0;

  void setKillSelfData(int64_t id, int type, std::string name, int serverId) { *this = {id, type, std::move(name), serverId}; }
  void clearAllData() { *this = {}; }
};

namespace models {
extern Model<LastKiller> lastKiller;
}
