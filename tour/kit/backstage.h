#pragma once
// Changes the hero on the server, to prepare a scenario: an item that is needed, an empty purse, a VIP level.
#include <algorithm>

#include "sandbox/bag/purse.h"
#include "sandbox/fight/fight.h"
#include "sandbox/sandbox.h"
#include "tour/tour.h"

namespace tour {

inline sandbox::Player& heroOnServer() { return *server().world.player(heroId()); }
inline void giveHero(const sandbox::Goods& goods) { server().world.give(heroOnServer(), goods); }
inline void takeFromHero(const sandbox::Goods& goods) { server().world.pay(heroOnServer(), goods); }
inline void rechargeHero(int gold) { server().world.purse.recharge(heroOnServer(), gold); }

// Strikes until the target has died, because a blow may miss, after which a weak hero drinks a potion.
inline void knockDown(sandbox::Fighter& attacker, sandbox::Fighter& target, int maxBlows = 1000) {
  auto& skill = *sandbox::Fight::basicAttackOf(Career{attacker.kind == SceneObjType::player ? 1 : 0});
  for (int blow = 0; blow < maxBlows && target.isAlive(); ++blow) {
    target.hp = 1;
    server().world.fight.strike({attacker, skill}, {&target}, target.place);
  }
}

// Waits until a monster has killed the hero, who has only one life point meanwhile.
inline void waitForDeath() {
  auto weakenAndCheck = [&hero = heroOnServer()] {
    hero.hp = std::min(hero.hp, 1);
    return hero.hp == 0;
  };
  waitUntil("the hero has died", weakenAndCheck);
}

}  // namespace tour
