#pragma once
// Events of the treasure boxes.
#include "core/event.h"
#include "engine/base/ref.h"

class GoodsInfo;

namespace GlobalEventType {
inline constexpr BusEvent<Ref<GoodsInfo>> box_award{129001};  // the contents of the box
inline constexpr BusEvent<> box_showPanel{129002};
inline constexpr EventType<> playerInfo_boxInfo{129003};
}  // namespace GlobalEventType
