#pragma once
// The own guild, the own standing in it, and the guilds that there are to join.
#include <map>

#include "core/event.h"
#include "core/events/league.h"
#include "data/model/model.h"
#include "data/model/people/league_ware_house_info.h"

struct CopyTemplateInfo;

// All that ends with the membership.
struct LeagueFacts : LeagueRecord, LeagueStanding {
  int xinfaLevel = 0;                       // steps of the guild skill
  std::vector<LeagueMember> leagueMembers;  // those who are online first, then by job, strength and contribution
  std::vector<LeagueApplicant> applyList;
  std::vector<int64_t> hasApplyList;  // the guilds that were asked to take the player
  LeagueWareHouseInfo wareHouseList;
  std::vector<LeagueWareHouseLogInfo> wareHouseLog;
  std::map<int, LeagueBossState> bossMissionList;  // by copy
};

class LeagueInfo : public LeagueFacts, public EventDispatcher {
 public:
  std::vector<LeagueListEntry> leagueList, canInList;  // by rank: all, and those that take the player at once

  bool isOfficer() const { return myJob > LeagueJob::member; }
  const LeagueMember* getUser(int64_t userId) const;
  bool hasApply(int64_t guildId) const;

  const LeagueBossState* bossState(int copyId) const;       // none: the server has not told yet
  int64_t bossPercent(const CopyTemplateInfo& copy) const;  // how much of its bosses the guild has beaten
  int bossEntriesLeft() const;                              // in the first copy that can still be fought

  void updateInfo(const LeagueRecord& record);
  void updateStanding(const LeagueStanding& standing);
  void updateList(std::vector<LeagueListEntry> guilds);
  void updateMembers(std::vector<LeagueMember> members);
  void updateRequests(std::vector<LeagueApplicant> applicants);
  void updateXinfa(int steps);
  void changeJob(int64_t userId, int job);
  void kick(int64_t userId);  // he stays in the list until the next one comes
  void quit();

  void updateWareHouse(const LeagueItemRequestList& list);
  void updateWareHouseSettings(const std::vector<LeagueItemSetting>& settings);

  void updateCopyInfo(const std::vector<LeagueBossState>& copies);
  void restUpdateInfo(const LeagueBossState& state);  // of a copy that it knows
  void updateBossHurt(int copyId, int64_t damage);

  void reset() { static_cast<LeagueFacts&>(*this) = {}; }
  void clearAllData();
};

namespace models {
extern Model<LeagueInfo> leagueInfo;
}

// The requests that have no answer, and change the model at once.
namespace CommonMessageAdder {
void leagueApply(int64_t guildId);
}
namespace LeagueMessageSender {
void noticeUpdate(const std::string& text);
void applyWareHouseItem(int itemId);
void dealWareHouseItem(const LeagueItemRequestDeal& deal);
}  // namespace LeagueMessageSender
