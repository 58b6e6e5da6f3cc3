/*
 * Gives out awards that can be claimed once, either at the player's request or by mail when their
 * time is over. In both cases the id enters the caller's `claimedIds` before the goods go out, so
 * a repeated call gives nothing more.
 */
#include "sandbox/gifts.h"

#include <algorithm>

namespace sandbox {

bool claimOnce(World& world, Player& player, std::vector<int>& claimedIds, int giftId, bool isEarned, const Goods& gift) {
  bool isClaimed = contains(claimedIds, giftId);
  if (isClaimed || !isEarned) {
    world.refuse(player, isClaimed ? "这份奖励已经领取过了" : "还没有达到领取条件");
    return false;
  }
  claimedIds.push_back(giftId);
  world.give(player, gift);
  return true;
}

bool claimOnce(World& world, Player& player, std::vector<int>& claimedIds, int awardId, const Awards& awards) {
  // An id that is not in the list is refused here, so it cannot enter `claimedIds`.
  if (auto* award = findBy(awards, awardId, &Award::id))
    return claimOnce(world, player, claimedIds, awardId, award->isEarned, award->goods);
  world.refuse(player, "没有这份奖励");
  return false;
}

void mailUnclaimedAwards(World& world, int64_t heroId, std::vector<int>& claimedIds, const Awards& awards, const std::string& title) {
  Goods unclaimed;
  for (auto& award : awards) {
    if (!award.isEarned || contains(claimedIds, award.id)) continue;
    claimedIds.push_back(award.id);
    // The goods of all remaining awards go into one mail.
    append(unclaimed, award.goods);
  }
  mailUnclaimed(world, heroId, title, unclaimed);
}

void mailUnclaimed(World& world, int64_t heroId, const std::string& title, const Goods& goods) {
  if (!goods.empty()) world.mail(heroId, {title, "你还有奖励没有领取，请查收。", goods, true});
}

}  // namespace sandbox
