#pragma once
// Where the moves of a boss strike, and whom. Marks on the ground announce these places.
#include "sandbox/fight/boss_scripts.h"
#include "sandbox/figures.h"

namespace sandbox {

class World;

std::vector<MapPoint> choosePlaces(World& world, const Monster& boss, const Player& enemy, const BossMove& move);
// Chooses the only place that a storm spares.
MapPoint chooseRefuge(const Monster& boss, const Player& enemy, const BossMove& move, MapPoint latestRefuge);
std::vector<MapPoint> placesAround(MapPoint refuge);
// Returns only players who fight the boss: those who hunt nearby are spared.
std::vector<Player*> playersIn(const Monster& boss, const std::vector<MapPoint>& places, const BossMove& move);
bool isFighting(const Monster& boss, const Player& player);
bool isFightingBoss(const Player& player);  // any boss on the map

}  // namespace sandbox
