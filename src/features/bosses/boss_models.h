#pragma once
// Which bosses are alive, and the damage that each player has dealt to them.
#include <map>

#include "data/model/copies/copy_info_base.h"
#include "data/model/model.h"
#include "protocol/bosses.h"

class WorldBossList : public EventDispatcher {
 public:
  std::vector<WorldBossInfo> bossList, jingyinList;  // by ascending id
  void init(BossUpdate message);                     // replaces one of the two lists
  void clearAllData() {
    bossList.clear();
    jingyinList.clear();
  }
};

using DamagesByPlayer = std::map<int64_t, SceneBossHeartInfo>;  // by player id

// The boss of the map on which the player stands.
class SceneWorldBossInfo : public EventDispatcher {
 public:
  DamagesByPlayer worldHeartList, jingYinHearList;
  int64_t bossHp = 0;
  std::string killerName;

  void initWorldHeartList(const BossHartInfo& message);  // does nothing unless the player is on the map of a world boss
  void initJingyinHeart(const BossEliteHartInfo& message);
  void clearAllData();  // also called when the map changes
};

class CopyCrossBossInfo : public CopyInfoBase {
 public:
  std::map<int, AllcrossbossHurtInfo::Boss> allBossInfoList;  // by monster id
  DamagesByPlayer hurtInfoList;                               // for the boss whose data the client requested most recently

  CopyCrossBossInfo();
  void crossBossAllInfo(const AllcrossbossHurtInfo& message);
  void crossBossInfo(const CrossbossHurtInfo& message);
  void entered() override { clearAllData(); }
  void clearAllData() {
    allBossInfoList.clear();
    hurtInfoList.clear();
  }
};

namespace models {
extern Model<WorldBossList> worldBossList;
extern Model<SceneWorldBossInfo> sceneWorldBossInfo;
extern Model<CopyCrossBossInfo> copyCrossBossInfo;
}  // namespace models
