#pragma once
// Numbers of the guild war that no data table holds.
#include <array>

#include "core/goods_count.h"

namespace GuildWarRules {

constexpr int STONE_COLLECT_ID = 1923;  // the stone that the guilds fight for
constexpr int MIN_GUILD_LEVEL = 2;      // to apply for the war
constexpr int MIN_GUILDS = 5;           // for the war to take place

// A tier of the weekly rewards: the goods for a player whose guild has won this many battles in the week, and who has reached this score.
struct Tier {
  int victories = 0, score = 0;
  std::array<GoodsCount, 4> goods;
};
constexpr Tier TIERS[] = {
    {1, 50, {{{101020, 2}, {101015, 2}, {101025, 2}, {101001, 6}}}},
    {2, 100, {{{101020, 4}, {101015, 4}, {101025, 4}, {101001, 12}}}},
    {3, 150, {{{101020, 6}, {101015, 6}, {101025, 6}, {101001, 18}}}},
    {5, 200, {{{101020, 10}, {101015, 10}, {101025, 10}, {101001, 30}}}},
};

}  // namespace GuildWarRules
