#pragma once
// The team of the player, and teams that it could join.
#include <vector>

#include "core/event.h"
#include "data/model/hero/player_info.h"
#include "data/model/model.h"
#include "protocol/team.h"

class TeamPlayerInfo : public DetailPlayerInfo {
 public:
  int state = 0;
};

// Those who have asked to join, each once. The team's quick icon hears of every change.
class TeamResponseInfo {
 public:
  void addInfo(Ref<FigurePlayerInfo> player);
  void removeInfo(int64_t userId);
  bool hasId(int64_t userId) const { return getIndexById(userId) > 0; }
  int getIndexById(int64_t userId) const;  // from 1; -1: has not asked
  void clearAllData() { responseList_.clear(); }

 private:
  static void update();
  std::vector<Ref<FigurePlayerInfo>> responseList_;
};

class TeamData : public EventDispatcher {
 public:
  int teamId = 0;  // 0: in no team
  int64_t leaderId = 0;
  std::vector<TeamNofullInfo::Team> noFullTeamList;
  TeamResponseInfo teamResponseInfo;

  void apply(const TeamUpdate& update);
  void apply(const TeamNofullInfo& message);
  void clearAllData();

  bool isLeader() const;
  const std::vector<Ref<TeamPlayerInfo>>& getPlayerList() const { return playerList_; }  // without the own player
  Ref<FigurePlayerInfo> getPlayer(int64_t userId) const;                                 // the own player too
  const TeamNofullInfo::Team* getCanJoinTeam() const;                                    // that asks nobody

 private:
  void setLeaderId(int64_t userId);
  void quitTeam();
  std::vector<Ref<TeamPlayerInfo>> playerList_;
};

namespace models {
extern Model<TeamData> teamData;
}
