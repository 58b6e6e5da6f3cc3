/*
 * Scores a battle by side numbers: a guild's side is its index in `guilds` plus one, so that
 * vector must keep its order, and rankings sort copies. A fighter must be enlisted before earning
 * points, because addPoints() looks up both the soldier and, through the soldier's side, the
 * guild.
 */
#include "sandbox/guild_war/battle.h"

#include <algorithm>

#include "sandbox/guild/guilds.h"

namespace sandbox {

namespace {
template <class Row>
std::vector<Row> withRanks(std::vector<Row> rows) {
  // The sort is stable, so among equal scores the guild with the lower side, or the player with
  // the lower id, ranks higher.
  std::ranges::stable_sort(rows, std::greater(), &Row::score);
  for (auto [rank, row] : numbered(rows)) row.rank = rank;
  return rows;
}
}  // namespace

int WarBattle::sideOf(const Guild& guild) {
  // The index is taken before the guild is added: with two guilds stored, a third gets index 2 and
  // side 3.
  auto index = std::ranges::find(guilds, guild.id, &BangZhanClubRankInfo::clubId) - guilds.begin();
  if (index == std::ssize(guilds)) guilds.push_back({.clubId = guild.id, .serverId = guild.server, .name = guild.name});
  return static_cast<int>(index) + 1;
}

void WarBattle::enlist(const Hero& hero, const Guild& guild) {
  auto& soldier = soldiers[hero.id];
  // The old score is carried over, so a player who enters again keeps the points.
  soldier.info = {.userId = hero.id, .level = hero.level, .score = soldier.info.score, .name = hero.name, .clubName = guild.name};
  soldier.side = sideOf(guild);
}

void WarBattle::addPoints(int64_t playerId, int points) {
  auto& soldier = soldiers.at(playerId);
  soldier.info.score += points;
  guildOf(soldier.side).score += points;
}

std::vector<BangZhanClubRankInfo> WarBattle::rankedGuilds() const { return withRanks(guilds); }

std::vector<BangZhanPlayerRankInfo> WarBattle::rankedPlayers() const {
  std::vector<BangZhanPlayerRankInfo> players;
  for (auto& [id, soldier] : soldiers) players.push_back(soldier.info);
  return withRanks(std::move(players));
}

GuildWarInfo WarBattle::standingOf(int64_t playerId) const {
  for (auto& player : rankedPlayers())
    if (player.userId == playerId) return {stoneHolderId, player.rank, player.score};
  return {stoneHolderId};
}

}  // namespace sandbox
