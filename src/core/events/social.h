/*
 * Declares the event constants that connect the social features with their panels. The payload
 * type is part of each constant: shared objects travel as Ref, plain ids as int64_t, and proposals
 * and presents as structs of their own. Events without data are bare signals.
 */
#pragma once
// Events of friends, marriage, oaths, flowers and fireworks.
#include <cstdint>
#include <optional>
#include <string>

#include "core/event.h"
#include "engine/base/ref.h"

// These types only appear as template arguments below, so declarations are enough; code that reads
// a payload must include its definition.
struct FriendInfo;
class PlayerInspection;
struct InviteCodeGet;
struct MarryProposal;
struct OathProposal;
struct ReceivedPresent;

namespace GlobalEventType {
inline constexpr EventType<Ref<FriendInfo>> friend_addFriend{101001};
inline constexpr EventType<int64_t> friend_removeFriend{101002};
// The ids are written out and have gaps, here from 101002 to 101007, so a position in this list
// doesn't give the id.
inline constexpr EventType<> friend_onlineUpdate{101007};
inline constexpr BusEvent<Ref<PlayerInspection>> friend_infoQuery{101008};
inline constexpr BusEvent<int64_t> friend_select{101009};
inline constexpr EventType<> firend_giveGoldSuccess{101010};
inline constexpr BusEvent<InviteCodeGet> playerInfo_inviteCode{101012};
inline constexpr BusEvent<> scene_showInviteFriendsPanel{101013};
inline constexpr EventType<> playerInfo_marryUpdate{101014};
inline constexpr EventType<> playerInfo_peiShiInfo{101015};
inline constexpr EventType<> playerInfo_oathUpdate{101016};
inline constexpr EventType<> playerInfo_oath{101017};
inline constexpr EventType<> taoYuanInfoUpdate{101018};
inline constexpr BusEvent<> showTaoYuanPanel{101019};
// The optional keeps a missing receiver apart from each possible id, even 0.
inline constexpr BusEvent<std::optional<int64_t>> scene_showSendFlowerPanel{101020};  // the receiver; nullopt lets the player choose one
// Flowers and fireworks share this payload type, so the event itself tells which of the two panels
// is meant.
inline constexpr BusEvent<ReceivedPresent> scene_showReceiveFlowerPanel{101021};
inline constexpr BusEvent<std::optional<int64_t>> scene_showSendYanhuaPanel{101022};  // the receiver; nullopt lets the player choose one
inline constexpr BusEvent<ReceivedPresent> scene_showYanhuaReceivePanel{101023};
inline constexpr BusEvent<> scene_showSendMarryPanel{101024};
inline constexpr BusEvent<MarryProposal> scene_showReceiveMarryPanel{101025};
inline constexpr BusEvent<> scene_showMarryBreakPanel{101026};
inline constexpr BusEvent<> scene_showPeiShiPanel{101027};
inline constexpr BusEvent<> scene_showSendOathPanel{101028};
inline constexpr BusEvent<OathProposal> scene_showReceiveOathPanel{101029};
inline constexpr BusEvent<> scene_showOathBreakPanel{101030};
}  // namespace GlobalEventType
