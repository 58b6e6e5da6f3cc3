#pragma once
// Who is seen on the map, and what may be picked up.
#include "engine/base/geometry.h"

class SceneDropInfo;
class ScenePlayerInfo;

namespace ShowRules {

bool checkPlayerShow(const ScenePlayerInfo& player);
bool canPickup(const SceneDropInfo& drop, bool showTips = false);  // by the own player, now

}  // namespace ShowRules
