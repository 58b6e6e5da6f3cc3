/*
 * Turns the days since the opening into a day of the festival, and refuses requests on days
 * without one. The other features ask here, so that all of them begin and end together.
 */
#include "sandbox/festival/festival.h"

#include "data/static/activities/festival_template.h"

namespace sandbox {

int festivalDay(const World& world, const Hero& hero) {
  constexpr int DAYS_BEFORE_FESTIVAL = 7;
  int days = world.daysSinceOpening(hero);
  if (hero.isOnTrial()) return days % DoubleElevenSixTemplateInfo::DAYS + 1;
  // Day 7 gives 1, while day 6 still gives 0.
  return days >= DAYS_BEFORE_FESTIVAL && days < DAYS_BEFORE_FESTIVAL + FESTIVAL_DAYS ? days - DAYS_BEFORE_FESTIVAL + 1 : 0;
}

bool checkFestivalRuns(World& world, Player& player) {
  if (festivalDay(world, player.hero) > 0) return true;
  world.refuse(player, "狂欢节已结束");
  return false;
}

}  // namespace sandbox
