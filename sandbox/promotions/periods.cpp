#include "sandbox/promotions/periods.h"

namespace sandbox {

int ServerDates::loggedInAtSeconds(const Hero& hero) const {
  auto* atSeconds = findIn(loggedInAtSeconds_, hero.id);
  return atSeconds ? *atSeconds : world.nowSeconds();
}

int ServerDates::openedAtSeconds(const Hero& hero) const {
  constexpr int SECONDS_PER_WEEK = 7 * World::SECONDS_PER_DAY;
  return hero.createdAtSeconds +
         (hero.isOnTrial() ? (loggedInAtSeconds(hero) - hero.createdAtSeconds) / SECONDS_PER_WEEK * SECONDS_PER_WEEK : 0);
}

int ServerDates::mergedAtSeconds(const Hero& hero) const {
  return hero.isOnTrial() ? World::startOfDay(loggedInAtSeconds(hero)) - World::SECONDS_PER_DAY : 0;
}

void Features::addServerDates(World& world) { world.feature<ServerDates>(); }

}  // namespace sandbox
