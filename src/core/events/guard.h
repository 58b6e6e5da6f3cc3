/*
 * Declares the event constants of the guard dungeon, with consecutive ids from 131001 to 131005;
 * none of them carries data.
 */
#pragma once
// Events of the guard dungeon.
#include "core/event.h"

namespace GlobalEventType {
inline constexpr EventType<> defCopy_NpcHpUpdate{131001};
inline constexpr EventType<> defCopy_teamListUpdate{131002};
inline constexpr EventType<> defCopy_callListUpdate{131003};
inline constexpr EventType<> defCopy_calledListUpdate{131004};
inline constexpr BusEvent<> copy_teamMatchFailed{131005};
}  // namespace GlobalEventType
