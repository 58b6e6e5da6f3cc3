#include "sandbox/wheels/wheel.h"

#include "data/static/welfare/wheel_template.h"

namespace sandbox {

int Wheel::draw(Player& player, const Entries& prizes, std::vector<int64_t> weights) {
  weights.resize(prizes.size(), 1);
  int prizeIndex = std::discrete_distribution<int>(weights.begin(), weights.end())(world.random);
  auto& prize = prizes[prizeIndex];
  unclaimedPrizes_[player.id].goods.push_back({static_cast<int>(numberAt(prize, 0)), static_cast<int>(numberAt(prize, 1))});
  return prizeIndex + 1;
}

Goods Wheel::givePrizes(Player& player) {
  if (unclaimedPrizes_.read(player.id).goods.empty()) return {};
  Goods won = unclaimedPrizes_[player.id].goods;
  unclaimedPrizes_[player.id].goods.clear();
  Goods given = won;
  for (auto& entry : given)
    if (WashGoldTemplateList::isGold(entry.goodsTemplateId)) entry = gold(entry.count);
  world.give(player, given);
  onPrizesGiven(player.hero, won);
  return won;
}

void Wheel::onLogin(Player& player) {
  givePrizes(player);
  sendState(player);
}

}  // namespace sandbox
