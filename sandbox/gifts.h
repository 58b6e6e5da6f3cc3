// Gifts defined in the tables: those that depend on the hero's career, and those that can be claimed only once. For gifts with a time
// limit, make a list of type Awards, so that mailUnclaimedAwards() can mail those that were earned but not claimed:
//
//   claimOnce(world, player, claimedIds, request.number, awardsOf(player.hero));          // when the player claims one
//   mailUnclaimedAwards(world, player.id, claimedIds, awardsOf(player.hero), "VIP周礼");  // when the time is over
#pragma once
#include "sandbox/saved_data.h"

namespace sandbox {

// Gives a gift and adds it to `claimedIds`. If it was claimed before or is not earned yet, tells the player so and returns false.
bool claimOnce(World& world, Player& player, std::vector<int>& claimedIds, int giftId, bool isEarned, const Goods& gift);

struct Award {
  int id = 0;
  bool isEarned = false;
  Goods goods;
};
using Awards = std::vector<Award>;

bool claimOnce(World& world, Player& player, std::vector<int>& claimedIds, int awardId, const Awards& awards);

// Mails the awards that were earned but not claimed, and marks them as claimed.
void mailUnclaimedAwards(World& world, int64_t heroId, std::vector<int>& claimedIds, const Awards& awards, const std::string& title);
// The caller marks the goods as claimed.
void mailUnclaimed(World& world, int64_t heroId, const std::string& title, const Goods& goods);

}  // namespace sandbox
