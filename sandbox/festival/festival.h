#pragma once
// When the shopping festival runs: in the second week of a hero's server. On the trial server it never ends, and begins anew every
// third day, so that the tiers of recharge are always there.
#include "sandbox/world.h"

namespace sandbox {

int festivalDay(const World& world, const Hero& hero);  // from 1; 0 while there is none
bool admitToFestival(World& world, Player& player);     // false: refused, with a word

}  // namespace sandbox
