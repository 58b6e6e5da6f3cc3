#pragma once
// What can be done for friendship with a player, in his menu and wherever else he is shown. A refusal is told.

#include "engine/base/ref.h"

class BasePlayerInfo;

namespace MenuManager {
bool sendMessage(const Ref<BasePlayerInfo>& player);  // opens the talk with him; false: he is no friend
void addFriend(const Ref<BasePlayerInfo>& player);
}  // namespace MenuManager
