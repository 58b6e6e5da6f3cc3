#pragma once
// The player's team, and a list of teams that can be joined.
#include <vector>

#include "core/event.h"
#include "data/model/hero/player_info.h"
#include "data/model/model.h"
#include "protocol/team.h"

class TeamPlayerInfo : public DetailPlayerInfo {
 public:
  int state = 0;
};

// Players who have asked to join the team. No message fills this list yet, and no screen shows it.
class TeamResponseInfo {
 public:
  void addInfo(Ref<FigurePlayerInfo> player);
  void removeInfo(int64_t userId);
  bool hasId(int64_t userId) const { return getIndexById(userId) > 0; }
  int getIndexById(int64_t userId) const;  // position in the list, counted from 1; -1 if the player has not asked
  void clearAllData() { responseList_.clear(); }

 private:
  static void update();
  std::vector<Ref<FigurePlayerInfo>> responseList_;
};

class TeamData : public EventDispatcher {
 public:
  int teamId = 0;  // 0 if the player is in no team
  int64_t leaderId = 0;
  std::vector<TeamNofullInfo::Team> noFullTeamList;
  TeamResponseInfo teamResponseInfo;

  void apply(const TeamUpdate& update);
  void apply(const TeamNofullInfo& message);
  void clearAllData();

  bool isLeader() const;
  const std::vector<Ref<TeamPlayerInfo>>& getPlayerList() const { return playerList_; }  // does not include the local player
  Ref<FigurePlayerInfo> getPlayer(int64_t userId) const;                                 // includes the local player
  const TeamNofullInfo::Team* getCanJoinTeam() const;  // a team with a free place that accepts players automatically; unused

 private:
  void setLeaderId(int64_t userId);
  void quitTeam();
  std::vector<Ref<TeamPlayerInfo>> playerList_;
};

namespace models {
extern Model<TeamData> teamData;
}
