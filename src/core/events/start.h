#pragma once
// Login.
#include "core/event.h"

namespace GlobalEventType {
inline constexpr EventType<> start_roleList{107001};
}
