#pragma once
#include <set>

#include "core/global_data.h"
#include "data/model/hero/self_player_info.h"
#include "world/objects/scene_attackable_info.h"

class ScenePlayerInfo : public SceneAttackableInfo {
 public:
  Ref<FigurePlayerInfo> figureInfo;  // who it is and what it looks like
  bool inWaiting = true;             // not shown yet

  explicit ScenePlayerInfo(Ref<FigurePlayerInfo> figure);

  std::string getName() const override { return figureInfo->nick; }
  Colour getNameColor() const override;  // red: an enemy
  int getLevel() const override { return figureInfo->level; }
  int getServerId() const override { return figureInfo->serverId; }
  int getTitleId() const override;
  int getCareer() const { return figureInfo->characterInfo->career; }
  int getTeamId() const { return figureInfo->teamId; }

  int getCollectTemplateId() const { return collectTemplateId_; }  // what it gathers; -1: nothing
  void setCollectTemplateId(int id);
  void playerUpgrade(int level, int totalHp, int currentHp);

 private:
  int collectTemplateId_ = -1;
};

// The own player. Its hit points are those of selfInfo().
class SelfScenePlayerInfo : public ScenePlayerInfo {
 public:
  std::set<int64_t> struckBy;  // who did so in this fight
  int awaitedCollect = 0;      // the kind that it gathers as soon as one has grown; whatever else it does ends that

  SelfScenePlayerInfo();

  Colour getNameColor() const override;
  int getTotalHp() const override { return selfInfo().maxHP; }
  int getCurrentHp() const override { return selfInfo().currentHP; }
  void setPath(std::vector<Point> path, std::function<void()> onComplete = {}) override;  // raises scene_pathChange

  int getCollectId() const { return collectId_; }  // the object that it gathers; -1: none
  void setCollectId(int id);
  Point findPointForeword(float distance) const;  // so far ahead, or the last free place before
  void dispose() override;
  bool isOccupied() const { return isWalking || collectId_ != -1 || stateInfo.getAfk(); }  // walks, gathers or fights by itself

 protected:
  void storeHp(int total, int current) override;

 private:
  int collectId_ = -1;
};
