#pragma once
// Actions for friendship with a player, for his menu and other places that show him. If one is refused, the player is told why.

#include "engine/base/ref.h"

class BasePlayerInfo;

namespace MenuManager {
bool sendMessage(const Ref<BasePlayerInfo>& player);  // opens the conversation; returns false if the player is no friend
void addFriend(const Ref<BasePlayerInfo>& player);
}  // namespace MenuManager
