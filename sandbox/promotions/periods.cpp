#include "sandbox/promotions/periods.h"

namespace sandbox {

int ServerDates::loggedInAt(const Hero& hero) const {
  auto found = loggedInAt_.find(hero.id);
  return found == loggedInAt_.end() ? world.seconds() : found->second;
}

int ServerDates::opening(const Hero& hero) const {
  constexpr int WEEK = 7 * World::DAY;
  return hero.created + (hero.onTrial() ? (loggedInAt(hero) - hero.created) / WEEK * WEEK : 0);
}

int ServerDates::merger(const Hero& hero) const { return hero.onTrial() ? World::midnightOf(loggedInAt(hero)) - World::DAY : 0; }

template class Listed<ServerDates>;

}  // namespace sandbox
