/*
 * Declares the friends' events: changes to the list are raised on an object, a query's result and
 * a selection on bus().
 */
#pragma once
// Events of friends.
#include <cstdint>

#include "core/event.h"
#include "engine/base/ref.h"

struct FriendInfo;
class PlayerInspection;

namespace GlobalEventType {
inline constexpr EventType<Ref<FriendInfo>> friend_addFriend{101001};
// Carries just a number, whereas friend_addFriend hands over the record.
inline constexpr EventType<int64_t> friend_removeFriend{101002};
inline constexpr EventType<> friend_onlineUpdate{101007};
inline constexpr BusEvent<Ref<PlayerInspection>> friend_infoQuery{101008};
inline constexpr BusEvent<int64_t> friend_select{101009};
inline constexpr EventType<> firend_giveGoldSuccess{101010};
}  // namespace GlobalEventType
