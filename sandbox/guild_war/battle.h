#pragma once
// The state of a guild war battle: the sides, the points, the guards and the stone.
#include <map>
#include <vector>

#include "protocol/guild_war.h"

namespace sandbox {

struct Guild;
struct Hero;

struct WarBattle {
  struct Soldier {
    BangZhanPlayerRankInfo info;
    int side = 0, inARow = 0;
  };
  std::vector<BangZhanClubRankInfo> guilds;  // side 1 first
  std::map<int64_t, Soldier> soldiers;       // by player
  int64_t stoneHolder = 0;                   // a guild
  int64_t stoneLuresAt = 0;                  // ms: from then on the folk go for it

  int sideOf(const Guild& guild);  // a new one for a guild that has none yet
  void enlist(const Hero& hero, const Guild& guild);
  BangZhanClubRankInfo& guildOf(int side) { return guilds.at(static_cast<size_t>(side - 1)); }
  void score(int64_t playerId, int points);  // for him and for his guild
  bool mayTakeStone(int side) { return guildOf(side).monster != 0 && guildOf(side).clubId != stoneHolder; }

  std::vector<BangZhanClubRankInfo> rankedGuilds() const;
  std::vector<BangZhanPlayerRankInfo> rankedPlayers() const;
  ClubWarInfo standingOf(int64_t playerId) const;
};

}  // namespace sandbox
