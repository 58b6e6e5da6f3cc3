#pragma once
// Events of payments and the VIP levels.
#include "core/event.h"

namespace GlobalEventType {
inline constexpr BusEvent<> scene_showPayPanel{142001};
inline constexpr BusEvent<> scene_showVipPanel{142002};
inline constexpr BusEvent<int> scene_vipPanelSetValue{142003};  // VIP level to show
inline constexpr BusEvent<int> scene_showVipTipsView{142004};   // VIP level whose privileges to show
inline constexpr BusEvent<> online_firstPanel{142005};
inline constexpr BusEvent<> online_addUpPanel{142006};
inline constexpr BusEvent<> online_hideAddUpPanel{142007};
inline constexpr EventType<> playerInfo_monthInfo{142008};
inline constexpr EventType<> playerInfo_firstReward{142009};
}  // namespace GlobalEventType
