#pragma once
// At weekends some rewards are doubled. ActivityInfo::Doubled lists them, and the server features that give them multiply by this factor.
#include "sandbox/world.h"

namespace sandbox {

inline int weekendFactor(const World& world) {
  constexpr int SATURDAY = 6;
  return world.weekday() >= SATURDAY ? 2 : 1;
}

}  // namespace sandbox
