#pragma once
#include <set>

#include "core/career.h"
#include "core/global_data.h"
#include "data/model/hero/self_player_info.h"
#include "world/objects/scene_attackable_info.h"

class ScenePlayerInfo : public SceneAttackableInfo {
 public:
  Ref<FigurePlayerInfo> figureInfo;  // identity and appearance
  bool inWaiting = true;             // the player is not shown yet, or is hidden to make room for another

  explicit ScenePlayerInfo(Ref<FigurePlayerInfo> figure);

  std::string getName() const override { return figureInfo->nick; }
  Colour getNameColor() const override;  // red for enemies
  bool isEnemyOf(const ScenePlayerInfo& self) const;
  int getLevel() const override { return figureInfo->level; }
  int getServerId() const override { return figureInfo->serverId; }
  int getTitleId() const override;
  Career getCareer() const { return figureInfo->characterInfo->career; }
  int getTeamId() const { return figureInfo->teamId; }  // unused

  int getCollectTemplateId() const { return collectTemplateId_; }  // kind of object that the player is gathering, -1 = none
  void setCollectTemplateId(int id);
  void playerUpgrade(int level, int totalHp, int currentHp);

 private:
  int collectTemplateId_ = -1;
};

// The local player. Its hit points are those of selfInfo().
class SelfScenePlayerInfo : public ScenePlayerInfo {
 public:
  std::set<int64_t> attackerIds;  // of all that have hit the player in this fight
  // Kind of object that the player is waiting to gather as soon as one appears, 0 = none. Any other action resets it.
  int awaitedCollectTemplateId = 0;

  SelfScenePlayerInfo();

  Colour getNameColor() const override;
  int getTotalHp() const override { return selfInfo().maxHP; }
  int getCurrentHp() const override { return selfInfo().currentHP; }
  void setPath(std::vector<Point> path, std::function<void()> onComplete = {}) override;  // dispatches the event scene_pathChange

  int getCollectId() const { return collectId_; }  // id of the object that the player is gathering, -1 = none
  void setCollectId(int id);
  Point findPointForeword(float distance) const;  // the point `distance` ahead, or the last walkable point before it
  void dispose() override;
  bool isOccupied() const { return isWalking || collectId_ != -1 || stateInfo.getAfk(); }

 protected:
  void storeHp(int total, int current) override;

 private:
  int collectId_ = -1;
};
