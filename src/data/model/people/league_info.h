#pragma once
// The player's guild, the player's job in it, and the list of guilds that the player can join.
#include <map>

#include "core/event.h"
#include "core/events/guild.h"
#include "data/model/model.h"
#include "data/model/people/league_ware_house_info.h"

struct CopyTemplateInfo;

// Everything that is cleared when the player leaves the guild.
struct GuildFacts : GuildRecord, GuildStanding {
  std::string requestedNotice;             // by the player; "" once the server has accepted it
  int xinfaLevel = 0;                      // level of the guild skill
  std::vector<GuildMember> leagueMembers;  // online members first, then sorted by job, combat power and contribution
  std::vector<GuildApplicant> applyList;
  std::vector<int64_t> hasApplyList;  // ids of the guilds that the player has applied to
  LeagueWareHouseInfo wareHouseList;
  std::vector<LeagueWareHouseLogInfo> wareHouseLog;
  std::map<int, GuildBossState> bossMissionList;  // by id of the dungeon with the bosses
};

class LeagueInfo : public GuildFacts, public EventDispatcher {
 public:
  std::vector<GuildListEntry> leagueList, canInList;  // both sorted by rank; canInList: guilds that the player can join without approval

  bool isOfficer() const { return myJob > GuildJob::member; }
  const GuildMember* getUser(int64_t userId) const;
  bool hasApply(int64_t guildId) const;

  const GuildBossState* bossState(int copyId) const;        // nullptr if the server has not sent it yet
  int64_t bossPercent(const CopyTemplateInfo& copy) const;  // damage done by the guild to all bosses of the dungeon, in percent
  int bossEntriesLeft() const;                              // attempts left today at the first dungeon where a boss can still be fought

  void updateInfo(const GuildRecord& record);
  void updateStanding(const GuildStanding& standing);
  void updateList(std::vector<GuildListEntry> guilds);
  void updateMembers(std::vector<GuildMember> members);
  void updateRequests(std::vector<GuildApplicant> applicants);
  void updateXinfa(int steps);
  void changeJob(int64_t userId, GuildJob::Job job);
  void kick(int64_t userId);  // tells the local player that the member was removed, but keeps the member until a new list arrives
  void quit();

  void updateWareHouse(const GuildItemRequestList& list);
  void updateWareHouseSettings(const std::vector<GuildItemSetting>& settings);

  void updateCopyInfo(const std::vector<GuildBossState>& copies);
  void restUpdateInfo(const GuildBossState& state);  // does nothing for a dungeon that is not in bossMissionList
  void updateBossHurt(int copyId, int64_t damage);

  void reset() { static_cast<GuildFacts&>(*this) = {}; }
  void clearAllData();
};

namespace models {
extern Model<LeagueInfo> leagueInfo;
}

// Requests that update the model at once, without waiting for the server.
namespace CommonMessageAdder {
void leagueApply(int64_t guildId);
}
namespace LeagueMessageSender {
void noticeUpdate(const std::string& text);
void applyWareHouseItem(int itemId);
void dealWareHouseItem(const GuildItemRequestDeal& deal);
}  // namespace LeagueMessageSender
