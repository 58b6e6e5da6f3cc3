#pragma once
// Events of the child companion.
#include <vector>

#include "core/event.h"

struct DrawnSkill {
  int skillId = 0;
  int stage = 0;
  int position = 0;
};

namespace GlobalEventType {
inline constexpr EventType<> childInfoUpdate{121001};
inline constexpr EventType<> childBagSkillUpdate{121002};
inline constexpr EventType<> childInfo_equipmentUpdate{121003};
inline constexpr BusEvent<> equipmentSkillUpdate{121004};
inline constexpr BusEvent<std::vector<DrawnSkill>> random_skill_return{121005};
inline constexpr BusEvent<> fusion_skill_return{121006};
}  // namespace GlobalEventType
