#pragma once
// Events of gifts for spending and for new servers, and of the periods of most offers.
#include "core/event.h"

namespace GlobalEventType {
inline constexpr BusEvent<> scene_showZhuanXiangWelfarePanel{141001};
inline constexpr BusEvent<> scene_show_newServerGift{141002};
inline constexpr EventType<> scene_show_newServerGiftIcon{141003};
inline constexpr EventType<> scene_show_integralMall{141004};
inline constexpr BusEvent<> scene_showRedBag{141005};
inline constexpr EventType<> charge_infoUpdate{141006};
inline constexpr EventType<> charge_showUpdate{141007};
inline constexpr EventType<> consumen_infoUpdate{141008};
inline constexpr EventType<> consumen_showUpdate{141009};
inline constexpr BusEvent<> scene_showConsumeGiftPanel{141010};
inline constexpr EventType<> consumen_eventsUpdate{141011};  // the set of running timed events has changed
}  // namespace GlobalEventType
