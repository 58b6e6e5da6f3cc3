/*
 * Declares the events for ties between players and for presents. The five EventTypes carry no data
 * and are raised on the object concerned; the requests for panels go through bus(), and those that
 * answer another player bring the proposal or present along.
 */
#pragma once
// Events of marriage, oaths, flowers and fireworks.
#include <cstdint>
#include <optional>

#include "core/event.h"

struct MarryProposal;
struct OathProposal;
struct ReceivedPresent;

namespace GlobalEventType {
inline constexpr EventType<> playerInfo_marryUpdate{137001};
inline constexpr EventType<> playerInfo_peiShiInfo{137002};
inline constexpr EventType<> playerInfo_oathUpdate{137003};
inline constexpr EventType<> playerInfo_oath{137004};
inline constexpr EventType<> taoYuanInfoUpdate{137005};
inline constexpr BusEvent<> showTaoYuanPanel{137006};
// A plain number converts to the optional, so dispatching 0 sends a receiver with id 0, not
// nullopt. Leaving the argument out does not compile.
inline constexpr BusEvent<std::optional<int64_t>> scene_showSendFlowerPanel{137007};  // the receiver; nullopt lets the player choose one
inline constexpr BusEvent<ReceivedPresent> scene_showReceiveFlowerPanel{137008};
// Has the same C++ type as scene_showSendFlowerPanel, so just the number keeps their listeners
// apart.
inline constexpr BusEvent<std::optional<int64_t>> scene_showSendYanhuaPanel{137009};  // the receiver; nullopt lets the player choose one
inline constexpr BusEvent<ReceivedPresent> scene_showYanhuaReceivePanel{137010};
inline constexpr BusEvent<> scene_showSendMarryPanel{137011};
inline constexpr BusEvent<MarryProposal> scene_showReceiveMarryPanel{137012};
inline constexpr BusEvent<> scene_showMarryBreakPanel{137013};
inline constexpr BusEvent<> scene_showPeiShiPanel{137014};
inline constexpr BusEvent<> scene_showSendOathPanel{137015};
inline constexpr BusEvent<OathProposal> scene_showReceiveOathPanel{137016};
inline constexpr BusEvent<> scene_showOathBreakPanel{137017};
}  // namespace GlobalEventType
