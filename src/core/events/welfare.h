#pragma once
// Events of the welfare centre, in which players claim gifts.
#include "core/event.h"

namespace GlobalEventType {
inline constexpr EventType<> playerInfo_signUpdate{128001};
inline constexpr EventType<> playerInfo_loginUpdate{128002};
inline constexpr EventType<> playerInfo_lossExp{128003};
inline constexpr EventType<> playerInfo_levelAward{128004};
inline constexpr EventType<> playerInfo_expBuyUpdate{128006};
inline constexpr BusEvent<> scene_showSevenDayPanel{128010};
inline constexpr BusEvent<> scene_hideSevenDayPanel{128011};
inline constexpr BusEvent<> giftCode_taken{128050};
}  // namespace GlobalEventType
