#pragma once
// Events for the server's replies about the forge and the treasure boxes. A number in a forge event is the id of the equipment.
#include <cstdint>

#include "core/event.h"
#include "engine/base/ref.h"

class GoodsInfo;

namespace GlobalEventType {
inline constexpr BusEvent<int64_t> furnace_strength{102001};
inline constexpr BusEvent<int64_t> furnace_stage{102003};
inline constexpr BusEvent<int64_t> furnace_luck{102008};
inline constexpr BusEvent<> furnace_rebuild{102002};
inline constexpr BusEvent<> furnace_advance{102004};
inline constexpr BusEvent<> furnace_upgrade{102005};
inline constexpr BusEvent<> furnace_rebuildReplace{102006};
inline constexpr BusEvent<> furnace_batchRebuild{102007};
inline constexpr BusEvent<Ref<GoodsInfo>> box_award{102009};  // the contents of the box
inline constexpr BusEvent<> box_showPanel{102010};
}  // namespace GlobalEventType
