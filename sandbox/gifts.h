// Gifts from the tables: those for the hero's career, and those that may be claimed only once. Where the time to claim them ends, a topic
// lists them as awards, so that nobody loses what he has earned:
//
//   claimOnce(world, player, taken, request.which, awardsOf(player.hero));  // when he asks
//   endAwards(world, player.id, taken, awardsOf(player.hero), "VIP周礼");   // when their time is over
#pragma once
#include "sandbox/kept.h"

namespace sandbox {

using Entries = std::vector<std::vector<int64_t>>;

Goods goodsFor(const Hero& hero, const Entries& entries);  // of {id, count, career or 0, strength level, stage}

// Gives a gift once, and notes it among those taken. False: refused, with a word.
bool claimOnce(World& world, Player& player, std::vector<int>& taken, int which, bool reached, const Goods& gift);

struct Award {  // one that he has not earned is listed, too
  int id = 0;
  bool earned = false;
  Goods goods;
};
using Awards = std::vector<Award>;

bool claimOnce(World& world, Player& player, std::vector<int>& taken, int which, const Awards& awards);

// What was earned and not fetched comes by letter, and counts as taken.
void endAwards(World& world, int64_t heroId, std::vector<int>& taken, const Awards& awards, const std::string& title);
void mailUnfetched(World& world, int64_t heroId, const std::string& title, const Goods& goods);  // the letter alone

}  // namespace sandbox
