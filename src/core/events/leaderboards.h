/*
 * Declares the event constants of the rankings, with ids from 106001 to 106012. Only
 * rankInfo_update carries data, the kind of ranking.
 */
#pragma once
// Events of leaderboards, including those across servers.
#include "core/event.h"

// The fixed underlying type lets the enum be used here without its enumerators; the full
// definition must also use int, or it won't compile.
enum class RankKind : int;

namespace GlobalEventType {
inline constexpr EventType<RankKind> rankInfo_update{106001};
inline constexpr EventType<> rank_club{106002};
inline constexpr EventType<> crossRecharge_infoUpdate{106003};
inline constexpr EventType<> crossRecharge_showUpdate{106004};
inline constexpr BusEvent<> scene_showCrossRechargePanel{106005};
inline constexpr EventType<> consumRank_infoUpdate{106006};
inline constexpr EventType<> flowerRank_infoUpdate{106007};
inline constexpr EventType<> flowerRank_showUpdate{106008};
inline constexpr BusEvent<> scene_showFlowerRankPanel{106009};
inline constexpr EventType<> yanhuaRank_infoUpdate{106010};
inline constexpr EventType<> yanhuaRank_showUpdate{106011};
inline constexpr BusEvent<> scene_showYanhuaRankPanel{106012};
}  // namespace GlobalEventType
