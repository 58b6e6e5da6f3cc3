#pragma once
// Events of the shops.
#include "core/event.h"

namespace GlobalEventType {
inline constexpr EventType<> shop_discount{143001};
inline constexpr EventType<> shop_discountCount{143002};
inline constexpr EventType<> update_ShenmiShopInfo{143003};
inline constexpr EventType<int> update_ShenmiShopBuy{143004};  // position of the bought offer, counted from 1
inline constexpr EventType<> update_VipMallInfo{143005};
}  // namespace GlobalEventType
