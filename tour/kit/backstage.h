#pragma once
// Changes the hero on the server, to prepare a scenario: an item that is needed, an empty purse, a VIP level.
#include "sandbox/bag/purse.h"
#include "sandbox/sandbox.h"
#include "tour/tour.h"

namespace tour {

inline sandbox::Player& heroOnServer() { return *server().world.player(heroId()); }
inline void giveHero(const sandbox::Goods& goods) { server().world.give(heroOnServer(), goods); }
inline void takeFromHero(const sandbox::Goods& goods) { server().world.pay(heroOnServer(), goods); }
inline void rechargeHero(int gold) { server().world.purse.recharge(heroOnServer(), gold); }

}  // namespace tour
