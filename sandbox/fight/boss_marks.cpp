#include "sandbox/fight/boss_marks.h"

#include <cmath>

#include "data/static/world/collect_template.h"
#include "data/static/world/monster_template.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int HIT_RANGE = 116, SHOCKWAVE_RANGE = 197;  // px to the left and right, as the marks on the ground are drawn
constexpr double MARK_HEIGHT = 74.0 / 116;             // of a mark, in relation to its width

std::vector<MapPoint> choosePlaces(World& world, const Monster& boss, const Player& enemy, const BossMove& move) {
  constexpr int MAX_OFFSET = 240;
  if (move.kind == BossMove::shockwave) return {boss.place};
  std::vector<MapPoint> places{enemy.place};
  auto placeCount = static_cast<size_t>(move.placeCount);
  for (auto& [id, player] : boss.zone->players)
    if (player != &enemy && player->isAlive() && isInView(player->place, boss.place)) places.push_back(player->place);
  std::ranges::shuffle(places.begin() + 1, places.end(), world.random);  // otherwise it would always be the oldest heroes
  places.resize(std::min(places.size(), placeCount));
  while (places.size() < placeCount) places.push_back(world.randomPointNear(enemy.place, MAX_OFFSET, MAX_OFFSET));
  std::ranges::reverse(places);  // the boss turns to the last one
  return places;
}

// A refuge that the enemy can reach in time, but not without running. If it is the boss itself, this is its home or a place to the
// right, because windows cover the left and the top of the screen. Lamps go out after a storm, and the boss covers those behind it.
MapPoint chooseRefuge(const Monster& boss, const Player& enemy, const BossMove& move, MapPoint latestRefuge) {
  constexpr int GOOD_DISTANCE = 240, LEAP_DISTANCE = 270;
  std::vector<MapPoint> refuges;
  if (!move.refugeId) refuges = {boss.home, {boss.home.x + LEAP_DISTANCE, boss.home.y}};
  for (auto& [id, spot] : boss.zone->spots)
    if (spot.row->templateId == move.refugeId && !spot.respawnsAtMs) refuges.push_back(spot.place);
  if (refuges.empty()) return boss.place;
  auto cost = [&](MapPoint refuge) {
    constexpr int BOSS_WIDTH = 150, BOSS_HEIGHT = 260, BAD_LAMP_COST = 1000;
    int rise = boss.place.y - refuge.y;
    bool isHidden = std::abs(refuge.x - boss.place.x) < BOSS_WIDTH && rise > 0 && rise < BOSS_HEIGHT;
    bool isBadLamp = move.refugeId && (isHidden || refuge == latestRefuge);
    return std::abs(distance(enemy.place, refuge) - GOOD_DISTANCE) + (isBadLamp ? BAD_LAMP_COST : 0);
  };
  return std::ranges::min(refuges, {}, cost);
}

// Marks side by side, as far as one can run, with a gap in their middle.
std::vector<MapPoint> placesAround(MapPoint refuge) {
  constexpr int ROW_HEIGHT = 128, ROWS = 3, COLUMNS = 2;  // in each direction
  std::vector<MapPoint> places;
  for (int row = -ROWS; row <= ROWS; ++row)
    for (int column = -COLUMNS; column <= COLUMNS; ++column)
      if (row || column) places.push_back({refuge.x + (2 * column + row % 2) * HIT_RANGE, refuge.y + row * ROW_HEIGHT});
  return places;
}

// The marks are flat ellipses, because the ground is seen from the side.
static bool isInMark(MapPoint point, MapPoint middle, int range) {
  return std::hypot(point.x - middle.x, (point.y - middle.y) / MARK_HEIGHT) < range;
}

std::vector<Player*> playersIn(const Monster& boss, const std::vector<MapPoint>& places, const BossMove& move) {
  int range = move.kind == BossMove::shockwave ? SHOCKWAVE_RANGE : HIT_RANGE;
  std::vector<Player*> players;
  for (auto& [id, player] : boss.zone->players) {
    bool isInRange = std::ranges::any_of(places, [&](MapPoint place) { return isInMark(player->place, place, range); });
    if (player->isOnMap && player->isAlive() && isInRange && isFighting(boss, *player)) players.push_back(player);
  }
  return players;
}

bool isFighting(const Monster& boss, const Player& player) { return player.id == boss.targetId || boss.attackerIds.contains(player.id); }

bool isFightingBoss(const Player& player) {
  auto isEnemy = [&](auto& entry) { return entry.second.row->isBoss && entry.second.isAlive() && isFighting(entry.second, player); };
  return player.zone && std::ranges::any_of(player.zone->monsters, isEnemy);
}

}  // namespace sandbox
