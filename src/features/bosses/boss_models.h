#pragma once
// Which bosses are alive, and the damage that each player has dealt to them.
#include <map>

#include "data/model/copies/copy_info_base.h"
#include "data/model/model.h"
#include "protocol/bosses.h"

class WorldBossList : public EventDispatcher {
 public:
  std::vector<WorldBossInfo> bossList, jingyinList;  // of the world and of the elite, by rising id
  void init(BossUpdate message);
  void clearAllData() { bossList.clear(), jingyinList.clear(); }
};

using HeartList = std::map<int64_t, SceneBossHeartInfo>;  // by player

// The boss of the map on which the player stands.
class SceneWorldBossInfo : public EventDispatcher {
 public:
  enum Kind : int { world = 1, elite = 2 };
  HeartList worldHeartList, jingYinHearList;
  int64_t bossHp = 0;
  std::string killerName;

  void initWorldHeartList(const BossHartInfo& message);  // a report for another kind of map is dropped
  void initJingyinHeart(const BossEliteHartInfo& message);
  void clearAllData();  // also with the map
};

class CopyCrossBossInfo : public CopyInfoBase {
 public:
  std::map<int, AllcrossbossHurtInfo::Boss> allBossInfoList;  // by monster
  HeartList hurtInfoList;                                     // of the boss that was asked for last

  CopyCrossBossInfo();
  void crossBossAllInfo(const AllcrossbossHurtInfo& message);
  void crossBossInfo(const CrossbossHurtInfo& message);
  void entered() override { clearAllData(); }
  void clearAllData() { allBossInfoList.clear(), hurtInfoList.clear(); }
};

namespace models {
extern Model<WorldBossList> worldBossList;
extern Model<SceneWorldBossInfo> sceneWorldBossInfo;
extern Model<CopyCrossBossInfo> copyCrossBossInfo;
}  // namespace models
