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

// Whether no icon or list covers the place on the smallest screen. The hero stands in its middle, except near the edges of the map.
static bool isInClearView(const Ground& ground, MapPoint hero, MapPoint place) {
  constexpr int WIDTH = 960, HEIGHT = 640, LEFT = 310, RIGHT = 690, TOP = 240, BOTTOM = 540;
  int x = place.x - std::clamp(hero.x - WIDTH / 2, 0, std::max(0, ground.size().x - WIDTH));
  int y = place.y - std::clamp(hero.y - HEIGHT / 2, 0, std::max(0, ground.size().y - HEIGHT));
  return LEFT <= x && x <= RIGHT && TOP <= y && y <= BOTTOM;
}

// Of the good places around the enemy, the nearest to the boss's home, so that the fight does not wander off.
static MapPoint chooseLanding(const Monster& boss, MapPoint enemy) {
  constexpr MapPoint OFFSETS[] = {{0, 190}, {0, -190}, {220, 0}, {-220, 0}, {160, 130}, {-160, 130}, {160, -130}, {-160, -130}};
  auto& ground = *boss.zone->ground;
  std::vector<MapPoint> landings;
  for (auto [x, y] : OFFSETS) {
    MapPoint landing{enemy.x + x, enemy.y + y};
    bool isReachable = ground.isUncovered(landing) && ground.isLineFree(enemy, landing);
    if (isReachable && isInClearView(ground, enemy, landing)) landings.push_back(landing);
  }
  if (landings.empty()) return boss.place;
  return std::ranges::min(landings, {}, [&](MapPoint landing) { return distance(landing, boss.home); });
}

// Lamps go out after a storm, and the boss covers those behind it.
static MapPoint chooseLamp(const Monster& boss, MapPoint enemy, int lampId, MapPoint latestRefuge) {
  constexpr int GOOD_DISTANCE = 240;
  std::vector<MapPoint> lamps;
  for (auto& [id, spot] : boss.zone->spots)
    if (spot.row->templateId == lampId && !spot.respawnsAtMs) lamps.push_back(spot.place);
  if (lamps.empty()) return boss.place;
  auto cost = [&](MapPoint lamp) {
    constexpr int BOSS_WIDTH = 150, BOSS_HEIGHT = 260, BAD_LAMP_COST = 1000;
    int rise = boss.place.y - lamp.y;
    bool isHidden = std::abs(lamp.x - boss.place.x) < BOSS_WIDTH && rise > 0 && rise < BOSS_HEIGHT;
    bool isBadLamp = isHidden || !isInClearView(*boss.zone->ground, enemy, lamp);
    int badness = (isBadLamp ? 1 : 0) + (lamp == latestRefuge ? 2 : 0);
    return std::abs(distance(enemy, lamp) - GOOD_DISTANCE) + badness * BAD_LAMP_COST;
  };
  return std::ranges::min(lamps, {}, cost);
}

MapPoint chooseRefuge(const Monster& boss, const Player& enemy, const BossMove& move, MapPoint latestRefuge) {
  return move.refugeId ? chooseLamp(boss, enemy.place, move.refugeId, latestRefuge) : chooseLanding(boss, enemy.place);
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
