// The periods of the tables, as a hero's client reckons them.
#pragma once
#include "data/static/activities/activity_period.h"
#include "sandbox/world.h"

namespace sandbox {

inline ServerTime timeFor(const World& world, const Hero& hero) { return {world.seconds(), hero.created, World::TIME_ZONE * World::HOUR}; }

}  // namespace sandbox
