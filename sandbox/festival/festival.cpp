#include "sandbox/festival/festival.h"

#include "data/static/activities/festival_template.h"

namespace sandbox {

int festivalDay(const World& world, const Hero& hero) {
  constexpr int BEGINS_AFTER = 7;  // days after the hero's creation
  int days = world.daysSinceOpening(hero);
  if (hero.onTrial()) return days % DoubleElevenSixTemplateInfo::DAYS + 1;
  return days >= BEGINS_AFTER && days < BEGINS_AFTER + FESTIVAL_DAYS ? days - BEGINS_AFTER + 1 : 0;
}

bool admitToFestival(World& world, Player& player) {
  if (festivalDay(world, player.hero) > 0) return true;
  world.refuse(player, "狂欢节已结束");
  return false;
}

}  // namespace sandbox
