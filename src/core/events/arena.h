/*
 * Declares the constants that arena, duel and post code passes to dispatch() and
 * addEventListener(). Requests to show or hide a panel are BusEvents and go through bus(), while
 * most updates are EventTypes that reach just the listeners on the dispatching object. Three
 * events carry data; the others only signal, so a listener must read the new state elsewhere.
 */
#pragma once
// Events about arenas, ranked duels, and the posts: offices that players take by defeating their guardians.
#include <string>

#include "core/event.h"

// An incomplete type is enough to name an event's data; code that reads the members needs the
// definition.
struct ArenaFight;
struct DvResult;

namespace GlobalEventType {
inline constexpr EventType<> arenaInfo_update{126001};
inline constexpr EventType<> arenaInfo_rankUpdate{126002};
inline constexpr EventType<> arenaInfo_countUpdate{126003};
inline constexpr EventType<> arenaInfo_max{126004};
inline constexpr EventType<> arenaInfo_canAward{126005};
inline constexpr EventType<> arenaInfo_scucessUpdate{126006};
inline constexpr EventType<ArenaFight> arenaInfo_fightReturn{126007};
inline constexpr BusEvent<> scene_showArenaPanel{126008};
inline constexpr BusEvent<> scene_showArena2Panel{126009};
inline constexpr BusEvent<> scene_showStarcraftPanel{126010};
inline constexpr BusEvent<> scene_showChaosPanel{126011};
inline constexpr EventType<> starcraftInfo_update{126012};
inline constexpr EventType<> starcraftState_update{126013};
inline constexpr EventType<> starcraftCopyInfo_update{126014};
inline constexpr EventType<> starcraftReadZoneTime_update{126015};
inline constexpr EventType<> chaosCopyInfo_update{126016};
inline constexpr BusEvent<> scene_showZhanXianPanel{126019};
inline constexpr BusEvent<> scene_hideZhanXianSearchPanel{126020};
// This event and the next two go through bus(), unlike arenaInfo_update, although they open no
// panel.
inline constexpr BusEvent<> zhanxian_info{126021};
inline constexpr BusEvent<> zhanxian_rank{126022};
inline constexpr BusEvent<> zhanxian_result{126023};
inline constexpr BusEvent<> scene_showShenBangPanel{126024};
inline constexpr BusEvent<> scene_showMoBangPanel{126025};
inline constexpr EventType<> scene_shenBangInfo{126026};
inline constexpr EventType<> scene_shenBangTime{126027};
inline constexpr EventType<> scene_moBangInfo{126028};
inline constexpr EventType<> scene_moBangTime{126029};
// Listeners get a reference. A dispatched literal becomes a temporary string that dies when
// dispatch() returns, so copy the text to keep it.
inline constexpr EventType<std::string> scene_drevoRank{126030};  // text that announces the new holder of a post
inline constexpr EventType<DvResult> scene_drevoResult{126031};
}  // namespace GlobalEventType
