#pragma once
#include <cstdint>

#include "core/event.h"
#include "engine/base/ref.h"

class SkillItemInfo;

namespace GlobalEventType {
inline constexpr EventType<> playerInfo_skillList{118001};
inline constexpr EventType<Ref<SkillItemInfo>> playerInfo_addSkill{118002};
inline constexpr EventType<int> playerInfo_removeSkill{118003};  // skill id
inline constexpr EventType<Ref<SkillItemInfo>> playerInfo_askillUpdate{118004};
inline constexpr EventType<int64_t> playerInfo_skillCD{118005};  // milliseconds left
inline constexpr BusEvent<int> changeSkill{118006};              // number of the skill plan, 1 to 3
}  // namespace GlobalEventType
