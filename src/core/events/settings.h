#pragma once
// Events of settings that show or hide figures and their names on the map.
#include "core/event.h"

namespace GlobalEventType {
inline constexpr EventType<> setting_otherPlayerTitle{103001};
inline constexpr EventType<> setting_npcTitle{103002};
inline constexpr EventType<> setting_monsterTitle{103003};
inline constexpr EventType<> setting_otherPlayer{103004};
inline constexpr EventType<> setting_otherPet{103005};
}  // namespace GlobalEventType
