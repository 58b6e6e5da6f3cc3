#pragma once
// Changes the hero on the server, to prepare a scenario: an item that is needed, an empty purse, a VIP level.
#include <algorithm>

#include "sandbox/bag/purse.h"
#include "sandbox/sandbox.h"
#include "tour/tour.h"

namespace tour {

inline sandbox::Player& heroOnServer() { return *server().world.player(heroId()); }
inline void giveHero(const sandbox::Goods& goods) { server().world.give(heroOnServer(), goods); }
inline void takeFromHero(const sandbox::Goods& goods) { server().world.pay(heroOnServer(), goods); }
inline void rechargeHero(int gold) { server().world.purse.recharge(heroOnServer(), gold); }

// Waits until a monster has killed the hero, who has only one life point meanwhile.
inline void waitForDeath() {
  auto weakenAndCheck = [&hero = heroOnServer()] {
    hero.hp = std::min(hero.hp, 1);
    return hero.hp == 0;
  };
  waitUntil("the hero has died", weakenAndCheck);
}

}  // namespace tour
