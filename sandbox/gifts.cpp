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

bool claimOnce(World& world, Player& player, std::vector<int>& taken, int which, const Awards& awards) {
  auto award = std::ranges::find(awards, which, &Award::id);
  if (award == awards.end()) return world.refuse(player, "没有这份奖励"), false;
  return claimOnce(world, player, taken, which, award->earned, award->goods);
}

void endAwards(World& world, int64_t heroId, std::vector<int>& taken, const Awards& awards, const std::string& title) {
  Goods unfetched;
  for (auto& award : awards) {
    if (!award.earned || std::ranges::count(taken, award.id)) continue;
    taken.push_back(award.id);
    std::ranges::copy(award.goods, std::back_inserter(unfetched));
  }
  mailUnfetched(world, heroId, title, unfetched);
}

void mailUnfetched(World& world, int64_t heroId, const std::string& title, const Goods& goods) {
  if (!goods.empty()) world.mail(heroId, {title, "你还有奖励没有领取，请查收。", goods, true});
}

}  // namespace sandbox
