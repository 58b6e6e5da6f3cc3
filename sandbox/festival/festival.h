#pragma once
// When the shopping festival takes place: in the second week after a hero's creation. On the trial server, one festival of three
// days follows another, because some gifts can be earned only on the first day.
#include "sandbox/world.h"

namespace sandbox {

int festivalDay(const World& world, const Hero& hero);  // day of the festival, counted from 1; 0 = no festival
bool checkFestivalRuns(World& world, Player& player);   // without a festival, tells the player so and returns false

}  // namespace sandbox
