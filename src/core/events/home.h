/*
 * Declares the event constants of the home, with ids from 122001 to 122012. Two carry data, a
 * HomeRecord and a land id; the others are bare signals.
 */
#pragma once
// Events of the player's home with its farm, workshop and smithy.
#include "core/event.h"

// Naming the record as a template argument needs only this declaration; code that creates or reads
// one needs the full definition.
struct HomeRecord;

namespace GlobalEventType {
inline constexpr EventType<> home_infoUpdate{122001};
inline constexpr BusEvent<HomeRecord> friendHome_infoUpdate{122002};
inline constexpr BusEvent<> wish_infoUpdate{122003};
inline constexpr EventType<> farm_infoUpdate{122004};
inline constexpr EventType<int> farm_landUpdate{122005};  // land id
inline constexpr BusEvent<> farm_openFarmPanel{122006};
inline constexpr BusEvent<> farm_closeSeedShop{122007};
inline constexpr BusEvent<> farm_openFactoryExchangePanel{122008};
inline constexpr BusEvent<> factory_exchange_panel{122009};
inline constexpr BusEvent<> factory_exchange_panel_update{122010};
inline constexpr BusEvent<> openTieJiangPanel{122011};
inline constexpr BusEvent<> openDemonPanel{122012};
}  // namespace GlobalEventType
