#pragma once
// Actions for friendship with another player, offered in that player's menu and elsewhere. A failed action tells the player why.

#include "engine/base/ref.h"

class BasePlayerInfo;

namespace MenuManager {
bool sendMessage(const Ref<BasePlayerInfo>& player);  // opens the conversation; returns false if the player is no friend
void addFriend(const Ref<BasePlayerInfo>& player);
}  // namespace MenuManager
