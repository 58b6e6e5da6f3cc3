#pragma once
// Events that show and hide parts of the HUD.
#include "core/event.h"

inline constexpr int WORLD_MAP_PAGE = 1;

namespace GlobalEventType {
inline constexpr BusEvent<bool> scene_showMainMenuBtn{115001};
inline constexpr BusEvent<bool> scene_showSkillBtn{115002};
inline constexpr BusEvent<bool> scene_showRightBtn{115003};
inline constexpr BusEvent<bool> scene_showQuickIcon{115004};  // true hides the quick icons, as inside dungeons
inline constexpr BusEvent<bool> scene_showCopyInfo{115005};
inline constexpr BusEvent<int> scene_showMapPanel{115006};  // always WORLD_MAP_PAGE
inline constexpr BusEvent<> scene_showBuffPanel{115007};
inline constexpr BusEvent<> scene_showNearPlayerPanel{115008};
}  // namespace GlobalEventType
