#pragma once
// Events of daily activities, achievements and the calendar.
#include "core/event.h"

namespace GlobalEventType {
inline constexpr EventType<> activity_info{110001};
inline constexpr EventType<> activity_award{110002};
inline constexpr EventType<> activity_achievement_info{110003};
inline constexpr BusEvent<int> scene_selectMatterItem{110004};  // type of the event to select in the calendar
inline constexpr EventType<> doubleWelfareShow{110005};
}  // namespace GlobalEventType
