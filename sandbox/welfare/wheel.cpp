/*
 * A draw only records its prize in won_; handOut() later empties that record, gives the goods and
 * reports them through handedOut().
 */
#include "sandbox/welfare/wheel.h"

#include "data/static/welfare/wheel_template.h"

namespace sandbox {

int Wheel::draw(Player& player, const Entries& prizes, std::vector<int64_t> weights) {
  // Cuts surplus weights and fills missing ones with 1, so the drawn place always lies within the
  // prizes, which must not be empty.
  weights.resize(prizes.size(), 1);
  int place = std::discrete_distribution<int>(weights.begin(), weights.end())(world.random);
  auto& prize = prizes[static_cast<size_t>(place)];
  won_[player.id].goods.push_back({static_cast<int>(numberAt(prize, 0)), static_cast<int>(numberAt(prize, 1))});
  return place + 1;
}

Goods Wheel::handOut(Player& player) {
  if (won_.read(player.id).goods.empty()) return {};
  // Emptied before giving, so a repeated claim finds nothing. Only the copy has its gold entries
  // replaced; handedOut() gets the template ids as drawn.
  Goods won = std::exchange(won_[player.id].goods, {}), given = won;
  for (auto& entry : given)
    if (WashGoldTemplateList::isGold(entry.goodsTemplateId)) entry = gold(entry.count);
  world.give(player, given);
  handedOut(player.hero, won);
  return won;
}

void Wheel::loggedIn(Player& player) {
  handOut(player);
  tell(player);
}

}  // namespace sandbox
