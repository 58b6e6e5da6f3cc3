#pragma once
// At weekends some rewards are doubled. ActivityInfo::Doubled lists them; the topics that give them ask here.
#include "sandbox/world.h"

namespace sandbox {

inline int weekendFactor(const World& world) {
  constexpr int SATURDAY = 6;
  return world.weekday() >= SATURDAY ? 2 : 1;
}

}  // namespace sandbox
