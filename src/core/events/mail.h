#pragma once
// Events about the player's mail. Where an event has data, it is the letter's id.
#include <cstdint>

#include "core/event.h"

namespace GlobalEventType {
inline constexpr EventType<> playerInfo_letterAdd{123001};
inline constexpr EventType<int64_t> playerInfo_letterRead{123002};
inline constexpr EventType<int64_t> playerInfo_letterAttach{123003};
inline constexpr EventType<int64_t> playerInfo_letterDelete{123004};
inline constexpr EventType<> playerInfo_letterDeleteAll{123005};
}  // namespace GlobalEventType
