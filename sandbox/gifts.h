// Gifts defined in the tables: those that depend on the hero's career, and those that can be claimed only once. For gifts with a time
// limit, make a list of type Awards, so that endAwards() can mail those that were earned but not claimed:
//
//   claimOnce(world, player, taken, request.which, awardsOf(player.hero));  // when the player claims one
//   endAwards(world, player.id, taken, awardsOf(player.hero), "VIP周礼");   // when the time is over
#pragma once
#include "sandbox/kept.h"

namespace sandbox {

using Entries = std::vector<std::vector<int64_t>>;

Goods goodsFor(const Hero& hero, const Entries& entries);  // entries: {id, count, career (0 = all), strength level, stage}

// Gives a gift and adds it to `taken`. If it was taken before or is not earned yet, tells the player so and returns false.
bool claimOnce(World& world, Player& player, std::vector<int>& taken, int which, bool reached, const Goods& gift);

struct Award {
  int id = 0;
  bool earned = false;
  Goods goods;
};
using Awards = std::vector<Award>;

bool claimOnce(World& world, Player& player, std::vector<int>& taken, int which, const Awards& awards);

// Mails the awards that were earned but not claimed, and marks them as taken.
void endAwards(World& world, int64_t heroId, std::vector<int>& taken, const Awards& awards, const std::string& title);
// Mails goods that the hero has not claimed. The caller marks them as taken.
void mailUnfetched(World& world, int64_t heroId, const std::string& title, const Goods& goods);

}  // namespace sandbox
