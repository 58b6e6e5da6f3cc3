#pragma once
// Events of the seven companions. Those named companion_... are dispatched on the record of one kind: models::companions->of(kind).
#include <vector>

#include "core/event.h"
#include "engine/base/ref.h"

class FiveEquipInfo;
enum class FiveEquipOwner { nobody, self, other };

struct RefineInfo;

namespace GlobalEventType {
inline constexpr EventType<> companion_added{120001};    // the stage is now 1, by activation or in the first message after a login
inline constexpr EventType<> companion_stage{120006};    // the stage has changed
inline constexpr EventType<> companion_info{120013};     // the companion's complete state has arrived
inline constexpr EventType<> companion_huanhua{120020};  // the companion's appearance has changed
inline constexpr EventType<> companion_huaXing{120027};  // the player's list of the companion's special appearances has changed
inline constexpr EventType<> companion_jinHua{120031};   // the stars of the companion's special appearances have changed
inline constexpr EventType<> companion_talents{120035};
inline constexpr EventType<> playerInfo_fazhenTemplate{120011};  // on a SceneChildInfo: its stage or magic circle has changed
inline constexpr EventType<> god_talent_update{120037};
inline constexpr BusEvent<RefineInfo> xiaofei_jingLianInfo{120038};
inline constexpr BusEvent<> openRiderHuaXingPanel{120039};
inline constexpr BusEvent<int> pop_to_huaxing{120040};  // id of the special appearance to select
}  // namespace GlobalEventType
