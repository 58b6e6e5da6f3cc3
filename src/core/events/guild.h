#pragma once
// Events of the guild.
#include <cstdint>

#include "core/event.h"

namespace GlobalEventType {
inline constexpr EventType<> league_create{104001};
inline constexpr EventType<> league_listUpdate{104002};
inline constexpr EventType<> league_info{104003};
inline constexpr EventType<> league_myInfo{104004};
inline constexpr EventType<> league_memberList{104005};
inline constexpr EventType<> league_requestList{104006};
inline constexpr EventType<> league_quit{104007};
inline constexpr EventType<int64_t> league_kick{104008};  // id of the expelled member
inline constexpr EventType<> league_jobChange{104009};
inline constexpr BusEvent<> league_join{104010};
inline constexpr EventType<> league_xinfaInfo{104011};
inline constexpr EventType<> league_bossHp{104012};
inline constexpr EventType<> league_goodsAppli{104013};
inline constexpr EventType<> league_idOrJobUpdate{104014};
inline constexpr EventType<int64_t> league_bossHurt{104015};  // damage that the local player has done to the guild boss
inline constexpr EventType<> league_contributeSet{104016};
inline constexpr EventType<> league_level{104017};
}  // namespace GlobalEventType
