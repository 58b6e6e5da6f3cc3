#pragma once
// Events of the codes by which players bring their friends.
#include "core/event.h"

struct InviteCodeGet;

namespace GlobalEventType {
inline constexpr BusEvent<InviteCodeGet> playerInfo_inviteCode{136001};
inline constexpr BusEvent<> scene_showInviteFriendsPanel{136002};
}  // namespace GlobalEventType
