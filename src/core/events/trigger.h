#pragma once
// Actions in the scene that are triggered by a link, a task or a tutorial step.
#include "core/event.h"
#include "engine/base/geometry.h"

struct MapPlace {
  int mapId = 0;
  Point point;
};

namespace GlobalEventType {
inline constexpr BusEvent<int> trigger_walkToNpc{113001};      // template id of the NPC
inline constexpr BusEvent<int> trigger_walkToMonster{113002};  // template id of the monster
inline constexpr BusEvent<int> trigger_walkToCollect{113003};  // template id of the object to gather
inline constexpr BusEvent<MapPlace> trigger_walkToPoint{113004};
inline constexpr BusEvent<int> trigger_flyToNpc{113005};  // template id of the NPC
inline constexpr BusEvent<MapPlace> trigger_flyToPoint{113006};
inline constexpr BusEvent<int> trigger_jumpToMap{113007};
inline constexpr BusEvent<> trigger_backCity{113008};
inline constexpr BusEvent<> trigger_stopMoving{113009};
inline constexpr BusEvent<bool> trigger_hangUp{113010};  // auto-fight on or off
inline constexpr BusEvent<int> trigger_next{113011};     // the tutorial step that is finished
}  // namespace GlobalEventType
