#pragma once
// Events of the player's home with its farm, workshop and smithy.
#include "core/event.h"

struct FriendHome;

namespace GlobalEventType {
inline constexpr EventType<> home_infoUpdate{122001};
inline constexpr EventType<FriendHome> friendHome_infoUpdate{122002};
inline constexpr EventType<> wish_infoUpdate{122003};
inline constexpr EventType<> farm_infoUpdate{122004};
inline constexpr EventType<int> farm_landUpdate{122005};  // land id
inline constexpr EventType<> farm_openFarmPanel{122006};
inline constexpr EventType<> farm_closeSeedShop{122007};
inline constexpr EventType<> farm_openFactoryExchangePanel{122008};
inline constexpr EventType<> factory_exchange_panel{122009};
inline constexpr EventType<> factory_exchange_panel_update{122010};
inline constexpr EventType<> openTieJiangPanel{122011};
inline constexpr EventType<> openDemonPanel{122012};
}  // namespace GlobalEventType
