/*
 * Picks a random prize by weight and keeps it under the player's id until givePrizes hands out
 * everything stored there.
 */
#include "sandbox/wheels/wheel.h"

#include "data/static/welfare/wheel_template.h"

namespace sandbox {

int Wheel::draw(Player& player, const Rewards& prizes, std::vector<int64_t> weights) {
  // Fills up missing weights with 1, which makes an empty list mean equal chances.
  weights.resize(prizes.size(), 1);
  int prizeIndex = std::discrete_distribution<int>(weights.begin(), weights.end())(world.random);
  append(unclaimedPrizes_[player.id].goods, goodsOf({prizes[prizeIndex]}));
  return prizeIndex + 1;
}

int Wheel::draw(Player& player, const std::vector<WeightedReward>& prizes) {
  std::vector<int64_t> weights;
  for (auto& prize : prizes) weights.push_back(std::max<int64_t>(1, prize.weight));
  return draw(player, Rewards(prizes), weights);
}

Goods Wheel::givePrizes(Player& player) {
  if (unclaimedPrizes_.read(player.id).goods.empty()) return {};
  Goods won = unclaimedPrizes_[player.id].goods;
  unclaimedPrizes_[player.id].goods.clear();
  // Only this copy has its gold prizes turned into currency; onPrizesGiven and the caller get the
  // ids that were drawn.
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
