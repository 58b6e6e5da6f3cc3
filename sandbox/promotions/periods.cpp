#include "sandbox/promotions/periods.h"

namespace sandbox {

int ServerDates::loggedInAtSeconds(const Hero& hero) const {
  auto found = loggedInAtSeconds_.find(hero.id);
  return found == loggedInAtSeconds_.end() ? world.nowSeconds() : found->second;
}

int ServerDates::openedAtSeconds(const Hero& hero) const {
  constexpr int SECONDS_PER_WEEK = 7 * World::SECONDS_PER_DAY;
  return hero.createdAtSeconds +
         (hero.isOnTrial() ? (loggedInAtSeconds(hero) - hero.createdAtSeconds) / SECONDS_PER_WEEK * SECONDS_PER_WEEK : 0);
}

int ServerDates::mergedAtSeconds(const Hero& hero) const {
  return hero.isOnTrial() ? World::startOfDay(loggedInAtSeconds(hero)) - World::SECONDS_PER_DAY : 0;
}

template class Listed<ServerDates>;

}  // namespace sandbox
