/*
 * Declares six event constants for changes to teams. None carries data, so a listener must get the
 * new state elsewhere.
 */
#pragma once
#include "core/event.h"

namespace GlobalEventType {
inline constexpr EventType<> team_nofullUpdate{108001};
inline constexpr EventType<> team_addPlayer{108002};
inline constexpr EventType<> team_removePlayer{108003};
inline constexpr EventType<> team_changeLeader{108004};
inline constexpr EventType<> team_quit{108005};
inline constexpr EventType<> team_update{108006};
}  // namespace GlobalEventType
