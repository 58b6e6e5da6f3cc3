#pragma once
// Events of the login.
#include "core/event.h"

namespace GlobalEventType {
inline constexpr EventType<> start_roleList{107001};  // the server has sent the heroes of the account
}
