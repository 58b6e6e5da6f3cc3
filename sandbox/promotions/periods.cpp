/*
 * Works out a hero's opening and merging dates from the login time stored by recordLogin().
 */
#include "sandbox/promotions/periods.h"

namespace sandbox {

ServerTime ServerDates::loggedInAt(const Hero& hero) const {
  auto* loginTime = findIn(loggedInAt_, hero.id);
  // Until a login is recorded, the current time stands in.
  return loginTime ? *loginTime : world.now();
}

ServerTime ServerDates::openedAt(const Hero& hero) const {
  constexpr int SECONDS_PER_WEEK = 7 * World::SECONDS_PER_DAY;
  // A trial hero created 16 days before the login gets 16 / 7 = 2 whole weeks added, so the server
  // opened two days earlier.
  return hero.createdAt + (hero.isOnTrial() ? (loggedInAt(hero) - hero.createdAt) / SECONDS_PER_WEEK * SECONDS_PER_WEEK : 0);
}

ServerTime ServerDates::mergedAt(const Hero& hero) const {
  return hero.isOnTrial() ? World::startOfDay(loggedInAt(hero)) - World::SECONDS_PER_DAY : ServerTime::never;
}

void Features::addServerDates(World& world) { world.feature<ServerDates>(); }

}  // namespace sandbox
