#pragma once
// Events of costumes and footprints.
#include <cstdint>

#include "core/career.h"
#include "core/event.h"
#include "engine/base/ref.h"

class FashionInfo;
class FootPrintInfo;

namespace GlobalEventType {
inline constexpr BusEvent<Ref<FashionInfo>, BaseCareer, int64_t> scene_showFashionPanel{135001};  // a player's costumes, career, user id
inline constexpr BusEvent<Ref<FootPrintInfo>, int64_t> scene_showFootPrintPanel{135002};          // a player's footprints, user id
inline constexpr EventType<> update_FashionInfo{135003};
inline constexpr EventType<> update_FootPrintInfo{135004};
}  // namespace GlobalEventType
