/*
 * Declares the child's events, half of them raised on an object and half on bus(); just
 * random_skill_return carries data.
 */
#pragma once
// Events of the child companion.
#include "core/event.h"

struct ChildDrawnSkills;

namespace GlobalEventType {
inline constexpr EventType<> childInfoUpdate{121001};
inline constexpr EventType<> childBagSkillUpdate{121002};
inline constexpr EventType<> childInfo_equipmentUpdate{121003};
// Goes through bus(), unlike childInfo_equipmentUpdate above.
inline constexpr BusEvent<> equipmentSkillUpdate{121004};
inline constexpr BusEvent<ChildDrawnSkills> random_skill_return{121005};
inline constexpr BusEvent<> fusion_skill_return{121006};
}  // namespace GlobalEventType
