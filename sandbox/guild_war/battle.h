#pragma once
// The state of a guild war battle: the points of guilds and players, the guard monster on each guild's side, and the guild that has taken
// the stone for which all guilds fight.
#include <map>
#include <vector>

#include "protocol/guild_war.h"

namespace sandbox {

struct Guild;
struct Hero;

struct WarBattle {
  struct Soldier {
    BangZhanPlayerRankInfo info;
    int side = 0, killStreak = 0;
  };
  std::vector<BangZhanClubRankInfo> guilds;  // side 1 is at index 0
  std::map<int64_t, Soldier> soldiers;       // by player id
  int64_t stoneHolderId = 0;                 // 0 = none
  int64_t botsTakeStoneAtMs = 0;

  int sideOf(const Guild& guild);  // assigns a new side to a guild that has none yet
  void enlist(const Hero& hero, const Guild& guild);
  BangZhanClubRankInfo& guildOf(int side) { return guilds.at(side - 1); }
  void addPoints(int64_t playerId, int points);  // also to the player's guild
  bool canTakeStone(int side) { return guildOf(side).monster != 0 && guildOf(side).clubId != stoneHolderId; }

  std::vector<BangZhanClubRankInfo> rankedGuilds() const;
  std::vector<BangZhanPlayerRankInfo> rankedPlayers() const;
  GuildWarInfo standingOf(int64_t playerId) const;
};

}  // namespace sandbox
