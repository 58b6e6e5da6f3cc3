#include "sandbox/gifts.h"

#include <algorithm>

#include "data/model/goods/rewards.h"

namespace sandbox {

Goods goodsFor(const Hero& hero, const Entries& entries) {
  Goods goods;
  for (auto& reward : Rewards::ofCareer(entries, hero.career)) {
    auto& gift = goods.emplace_back(GoodsEntry{reward.goodsId, static_cast<int>(reward.count)});
    gift.strengthLevel = reward.strengthLevel;
    gift.stage = reward.stage;
  }
  return goods;
}

bool claimOnce(World& world, Player& player, std::vector<int>& taken, int which, bool reached, const Goods& gift) {
  if (std::ranges::count(taken, which)) return world.refuse(player, "这份奖励已经领取过了"), false;
  if (!reached) return world.refuse(player, "还没有达到领取条件"), false;
  taken.push_back(which);
  world.give(player, gift);
  return true;
}

}  // namespace sandbox
