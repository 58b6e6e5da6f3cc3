#pragma once
// Which players are shown on the map, and which drops may be picked up.
#include "engine/base/geometry.h"

class SceneDropInfo;
class ScenePlayerInfo;

namespace ShowRules {

bool checkPlayerShow(const ScenePlayerInfo& player);
bool canPickup(const SceneDropInfo& drop, bool showTips = false);  // whether the local player can pick it up now

}  // namespace ShowRules
