#pragma once
// Events for the server's replies about the forge and the treasure boxes. A number in a forge event is the id of the equipment.
#include <cstdint>

#include "core/event.h"
#include "engine/base/ref.h"

class GoodsInfo;

namespace GlobalEventType {
inline constexpr EventType<int64_t> furnace_strength{102001};
inline constexpr EventType<int64_t> furnace_stage{102003};
inline constexpr EventType<int64_t> furnace_luck{102008};
inline constexpr EventType<> furnace_rebuild{102002};
inline constexpr EventType<> furnace_advance{102004};
inline constexpr EventType<> furnace_upgrade{102005};
inline constexpr EventType<> furnace_rebuildReplace{102006};
inline constexpr EventType<> furnace_batchRebuild{102007};
inline constexpr EventType<Ref<GoodsInfo>> box_award{102009};  // the contents of the box
inline constexpr EventType<> box_showPanel{102010};
}  // namespace GlobalEventType
