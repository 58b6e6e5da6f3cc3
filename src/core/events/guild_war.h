#pragma once
// Events of the guild war.
#include "core/event.h"

namespace GlobalEventType {
inline constexpr EventType<> bangzhan_applicantNum{130001};
inline constexpr BusEvent<> bangzhan_club{130002};
inline constexpr BusEvent<> bangzhan_info{130003};
inline constexpr BusEvent<> bangzhan_rank{130004};
inline constexpr BusEvent<int> bangzhan_submit{130005};  // monster id of the guard to which the player wants to be brought
inline constexpr EventType<> bangzhanRankInfo_update{130006};
inline constexpr BusEvent<> scene_showBangzhanRankPanel{130007};  // opens the ranking of the guild war
}  // namespace GlobalEventType
