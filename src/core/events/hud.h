#pragma once
// What the in-game display shows and hides.
#include "core/event.h"

namespace GlobalEventType {
inline constexpr EventType<bool> scene_showMainMenuBtn{115001};
inline constexpr EventType<bool> scene_showSkillBtn{115002};
inline constexpr EventType<bool> scene_showRightBtn{115003};
inline constexpr EventType<bool> scene_showQuickIcon{115004};  // true hides the row: the player is in a copy
inline constexpr EventType<bool> scene_showCopyInfo{115005};
inline constexpr EventType<int> scene_showMapPanel{115006};  // page of the map window, 1: the world
inline constexpr EventType<> scene_showBuffPanel{115007};
inline constexpr EventType<> scene_showNearPlayerPanel{115008};
}  // namespace GlobalEventType
