#pragma once
// The calendar of daily events. An event is known by its icon, which the client shows while the event is open:
// hoursOf(ActivityIconList::DATI)
#include "data/model/activities/activity_icon_list.h"
#include "sandbox/world.h"

namespace sandbox {

struct EventHours {
  int fromSecondOfDay = 0, toSecondOfDay = 0;
  bool isNow(const World& world) const { return world.secondOfDay() >= fromSecondOfDay && world.secondOfDay() < toSecondOfDay; }
};

EventHours hoursOf(int iconId);  // an event that the calendar lacks is never open
bool hasLevelForEvent(const Player& player, int iconId);

}  // namespace sandbox
