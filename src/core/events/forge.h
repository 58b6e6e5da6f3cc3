#pragma once
// Events for the server's replies about the forge. A number is the id of the equipment.
#include <cstdint>

#include "core/event.h"

namespace GlobalEventType {
inline constexpr BusEvent<int64_t> furnace_strength{102001};
inline constexpr BusEvent<int64_t> furnace_stage{102003};
inline constexpr BusEvent<int64_t> furnace_luck{102008};
inline constexpr BusEvent<> furnace_rebuild{102002};
inline constexpr BusEvent<> furnace_advance{102004};
inline constexpr BusEvent<> furnace_upgrade{102005};
inline constexpr BusEvent<> furnace_rebuildReplace{102006};
inline constexpr BusEvent<> furnace_batchRebuild{102007};
}  // namespace GlobalEventType
