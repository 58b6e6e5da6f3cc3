/*
 * Converts table rewards and shop prices into lists of goods, and looks up the table row and
 * wearing rules of an item. It keeps no state: each function works on its arguments and the static
 * tables.
 */
#include "sandbox/goods.h"

#include <algorithm>
#include <climits>

#include "data/static/goods/goods_template.h"
#include "data/static/goods/shop_type.h"
#include "sandbox/hero.h"

namespace sandbox {

// The ids made for unlisted types lie below VIP_SCORE, so they never clash with the named
// currencies, and isMoney() accepts them. For example, a PayType of value 20 gives -2 - 1 - 20 =
// -23.
GoodsEntry money(PayType::Type payType, int count) {
  switch (payType) {
    case PayType::GOLD: return gold(count);
    case PayType::BINGDGOLD: return boundGold(count);
    case PayType::COPPER: return copper(count);
    case PayType::GONGXIAN: return contribution(count);
    case PayType::HONOUR: return honour(count);
    case PayType::PRESTIGE: return prestige(count);
    case PayType::VIPSCORE: return {VIP_SCORE, count};
  }
  // Any other PayType gets a currency id of its own. Heroes have such a currency only if a server feature gives it to them.
  return {VIP_SCORE - 1 - std::abs(payType), count};
}

Goods times(Goods goods, int factor) {
  // The product is formed in 64 bits and then clamped, because 2,000,000,000 * 2 would overflow an
  // int. Here it becomes INT_MAX.
  for (auto& entry : goods) entry.count = static_cast<int>(std::clamp<int64_t>(int64_t{entry.count} * factor, INT_MIN, INT_MAX));
  return goods;
}

void append(Goods& goods, const Goods& more) { goods.insert(goods.end(), more.begin(), more.end()); }

Goods goodsOf(const Rewards& rewards) {
  Goods goods;
  for (auto& reward : rewards) {
    goods.push_back({reward.templateId, static_cast<int>(reward.count)});
    goods.back().strengthLevel = reward.strengthLevel;
    goods.back().stage = reward.stage;
  }
  return goods;
}

Goods goodsFor(const Hero& hero, const std::vector<CareerReward>& rewards) { return goodsOf(Rewards::ofCareer(rewards, hero.career)); }

const GoodsTemplateInfo* rowOf(const Item& item) { return allTemplates::goodsTemplateList->getTemplate(item.templateId); }

bool canWear(const Hero& hero, const GoodsTemplateInfo& row) {
  return isForCareer(row.needCareer, hero.career) && hero.level >= row.needLevel;
}

}  // namespace sandbox
