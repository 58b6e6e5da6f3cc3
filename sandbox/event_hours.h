#pragma once
// When a daily event is open. Meanwhile, the client shows the event's icon.
#include "data/model/activities/activity_icon_list.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int at(int hour, int minute = 0) { return (hour * 60 + minute) * 60; }  // in seconds since midnight

struct EventHours {
  ActivityIconList::Id icon;
  int fromSecondOfDay, toSecondOfDay;
  bool isNow(const World& world) const { return world.secondOfDay() >= fromSecondOfDay && world.secondOfDay() < toSecondOfDay; }
};

}  // namespace sandbox
