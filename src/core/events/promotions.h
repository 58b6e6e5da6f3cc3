#pragma once
// Events of promotions that last some days.
#include <optional>

#include "core/event.h"

namespace GlobalEventType {
inline constexpr BusEvent<> checkOperate{139001};
inline constexpr EventType<> combined_Active_Info{139002};
// The progress towards awards of a new server has changed: dispatched with the id of each such award, then once with nullopt.
inline constexpr EventType<std::optional<int>> playerInfo_openInfo{139003};
inline constexpr EventType<> playerInfo_openTemplate{139004};
inline constexpr EventType<> playerInfo_rechargePeople{139005};
inline constexpr EventType<> playerInfo_rechargeRank{139006};
inline constexpr EventType<> playerInfo_rechargeStage{139007};
inline constexpr EventType<> playerInfo_growUpPlaneUpdate{139008};
inline constexpr EventType<> redPacket_updateScore{139009};
inline constexpr EventType<> newYearGiven{139010};
inline constexpr EventType<> newYearWish{139011};
inline constexpr EventType<int> zhuanpan_XunBao_pick{139012};  // number of the winning cell, counted from 1
}  // namespace GlobalEventType
