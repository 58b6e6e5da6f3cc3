#pragma once
// Events of the realms of the world map.
#include "core/event.h"

namespace GlobalEventType {
inline constexpr BusEvent<> copy_showRealms{134001};
inline constexpr EventType<> update_skyDreamLandInfo{134002};
inline constexpr EventType<> update_copySkyDreamLandInfo{134003};
}  // namespace GlobalEventType
