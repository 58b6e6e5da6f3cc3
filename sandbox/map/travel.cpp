#include "sandbox/map/travel.h"

#include <numbers>

#include "data/static/world/gate_template.h"
#include "data/static/world/map_template.h"
#include "data/static/world/npc_template.h"
#include "engine/base/text.h"
#include "sandbox/map/sight.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int MAX_GATE_DISTANCE = 250;           // a client asks for the next map within 150 px of the gate
constexpr double MAX_REPORT_DISTANCE = 500;      // between two position reports; a client sends one every GRID_SIZE px
constexpr int64_t MAX_REPORT_DELAY_MS = 30'000;  // on a slow connection; the delayed reports then arrive all at once
// After the server has moved a player, a report within this distance shows that the client knows the new place.
constexpr double RELOCATION_KNOWN_DISTANCE = 2.0 * GlobalData::GRID_SIZE;

Travel::Travel(World& theWorld) : Feature(theWorld) {
  on(MessageType::MAP_ENTER, [this](Player& player, auto& request) { enterMap(player, request.gateId); });
  on(MessageType::MAP_ROUND_INFO, [this](Player& player) { world.sight.enterView(player); });
  on(MessageType::JUMP_MAP, [this](Player& player, auto& request) {
    if (checkEntry(player, request.mapId)) travelTo(player, request.mapId);
  });
  on(MessageType::USER_FLY, [this](Player& player, auto& request) {
    if (checkEntry(player, request.mapId)) travelTo(player, request.mapId, MapPoint{request.x, request.y});
  });
  on(MessageType::PLAYER_MOVE, &Travel::walk);
  on(MessageType::PLAYER_MOVE_STEP, &Travel::walkStep);
  on(MessageType::RIDER_UPDOWN, [this](Player& player, auto& request) {
    player.hero.isMounted = request.mounted;
    world.sendToViewers(player, MessageType::RIDER_UPDOWN, {player.id, request.mounted, player.speed()});
  });
}

void Travel::sendMap(Player& player) {
  world.sight.leaveView(player);
  player.path.clear();
  player.facing = {};
  player.buffs.clear();
  player.walkAllowance = MAX_REPORT_DISTANCE;
  player.send(MessageType::MAP_ENTER, {player.hero.mapId, player.place.x, player.place.y});
}

bool Travel::checkEntry(Player& player, int mapId) {
  auto* zone = player.isAlive() ? world.openZone(mapId) : nullptr;
  if (!player.isAlive()) world.refuseSilently(player);  // the player has died since the client sent the request
  else if (!zone) world.reportInvalidRequest(player, "travels to map " + std::to_string(mapId) + ", which is not there");
  else if (player.level < zone->map->minLevel) world.refuse(player, formatText("%s级后才能前往", zone->map->minLevel));
  else if (zone->map->maxLevel && player.level > zone->map->maxLevel) world.refuse(player, "你的等级已超出这张地图的限制");
  else return true;
  return false;
}

void Travel::travelTo(Player& player, int mapId, std::optional<MapPoint> place) { travelTo(player, *world.openZone(mapId), place); }

void Travel::travelTo(Player& player, Zone& zone, std::optional<MapPoint> place) {
  int previousMapId = player.hero.mapId;
  world.sight.leaveView(player);
  player.zone = &zone;
  player.hero.mapId = zone.mapId;
  player.place = findRoomNear(player, place ? zone.ground->nearestFree(*place) : arrivalPlace(zone, previousMapId));
  player.savedAtMs = 0;  // the next save includes the place, so that it fits the map
  sendMap(player);
}

void Travel::moveToStart(Player& player) {
  int mapId = MapTemplateList::CITY_MAPID;
  if (!world.openZone(mapId) && !allTemplates::mapTemplateList->getTemplates().empty())
    mapId = allTemplates::mapTemplateList->getTemplates().front().mapId;
  player.hero.mapId = mapId;
  if (auto* zone = world.openZone(mapId)) player.place = arrivalPlace(*zone);
  player.hero.x = player.place.x;
  player.hero.y = player.place.y;
}

// Returns the place, or a free one nearby if somebody already stands there: towards the map's middle, and so away from the gate.
MapPoint Travel::findRoomNear(const Player& player, MapPoint place) const {
  constexpr int RING_DISTANCE = 80, RING_COUNT = 4, FIGURE_WIDTH = 70;
  constexpr double ANGLES_DEGREES[] = {0, 45, -45, 90, -90};
  auto& ground = *player.zone->ground;
  auto isTaken = [&](MapPoint candidate) {
    return std::ranges::any_of(world.players, [&](auto& entry) {
      auto& other = *entry.second;
      return &other != &player && other.zone == player.zone && distance(other.place, candidate) < FIGURE_WIDTH;
    });
  };
  if (!isTaken(place)) return place;
  MapPoint middle = ground.middle();
  double angleToMiddle = std::atan2(middle.y - place.y, middle.x - place.x);
  for (int radius = RING_DISTANCE; radius <= RING_COUNT * RING_DISTANCE; radius += RING_DISTANCE)
    for (double degrees : ANGLES_DEGREES) {
      double angle = angleToMiddle + degrees * std::numbers::pi / 180;
      MapPoint candidate{place.x + static_cast<int>(radius * std::cos(angle)), place.y + static_cast<int>(radius * std::sin(angle))};
      if (ground.isFree(candidate) && ground.isLineFree(place, candidate) && !isTaken(candidate)) return candidate;
    }
  return place;
}

// The gate from one map to another, or nullptr. If there are several, the one whose id is nearest to gateId.
static const GateTemplateInfo* findGate(int fromMap, int toMap, int gateId) {
  const GateTemplateInfo* nearest = nullptr;
  for (auto& gate : allTemplates::gateTemplateList->getTemplates()) {
    if (gate.mapId != fromMap || gate.nextMapId != toMap) continue;
    bool isNearer = !nearest || std::abs(gate.templateId - gateId) < std::abs(nearest->templateId - gateId);
    if (isNearer) nearest = &gate;
  }
  return nearest;
}

// Where players arrive: beside the gate that leads back, on its side towards the map's middle. Without such a gate, they arrive
// beside an NPC on maps with monsters, and in the middle of other maps.
MapPoint Travel::arrivalPlace(const Zone& zone, int fromMap, int gateId) const {
  auto middle = zone.ground->middle();
  if (auto* gateBack = findGate(zone.mapId, fromMap, gateId)) {
    constexpr double DISTANCE_FROM_GATE = 200;
    MapPoint gatePlace{gateBack->x, gateBack->y};
    double ratio = std::min(1.0, DISTANCE_FROM_GATE / std::max(1.0, distance(gatePlace, middle)));
    return zone.ground->nearestFree(pointBetween(gatePlace, middle, ratio));
  }
  if (zone.monsters.empty()) return middle;
  for (auto& npc : allTemplates::npcTemplateList->getTemplates())
    if (npc.mapId == zone.mapId) return zone.ground->nearestFree(toMapPoint(npc.rndPoints));
  return middle;
}

void Travel::enterMap(Player& player, int gateId) {
  constexpr int CURRENT_MAP = -1;
  if (gateId == CURRENT_MAP) {
    bool hasJustLoggedIn = !player.zone;
    if (hasJustLoggedIn) player.zone = world.openZone(player.hero.mapId);
    if (hasJustLoggedIn && player.zone) player.place = findRoomNear(player, player.place);
    return sendMap(player);
  }
  if (!player.isOnMap) return world.refuseSilently(player);  // the player is already travelling elsewhere, and that journey continues
  auto* gate = allTemplates::gateTemplateList->getTemplate(gateId);
  bool isAtGate = gate && gate->mapId == player.hero.mapId && distance({gate->x, gate->y}, player.place) <= MAX_GATE_DISTANCE;
  if (isAtGate && checkEntry(player, gate->nextMapId))
    return travelTo(player, gate->nextMapId, arrivalPlace(*world.openZone(gate->nextMapId), gate->mapId, gateId));
  if (!isAtGate) world.reportInvalidRequest(player, "takes gate " + std::to_string(gateId) + ", which is not there");
  sendMap(player);  // the client waits for a map, so it gets the current one
}

bool Travel::acceptReport(Player& player, MapPoint place) {
  constexpr double SPEED_TOLERANCE = 1.1;
  double walkDistance = distance(player.place, place);
  double maxPixelsPerMs = pixelsPerMs(player.speed()) * SPEED_TOLERANCE;
  if (walkDistance <= RELOCATION_KNOWN_DISTANCE) player.relocatedAtMs = 0;
  // Ignores a report that still refers to the place from which the server has moved the player.
  else if (world.nowMs - player.relocatedAtMs < MAX_REPORT_DELAY_MS) return false;
  double maxAllowance = MAX_REPORT_DISTANCE + MAX_REPORT_DELAY_MS * maxPixelsPerMs;
  player.walkAllowance += static_cast<double>(world.nowMs - player.reportedAtMs) * maxPixelsPerMs;
  player.walkAllowance = std::min(maxAllowance, player.walkAllowance);
  player.reportedAtMs = world.nowMs;
  bool isTooFast = walkDistance > std::min(player.walkAllowance, MAX_REPORT_DISTANCE);
  if (!isTooFast && player.zone->ground->isLineFree(player.place, place)) {
    player.walkAllowance -= walkDistance;
    return true;
  }
  world.reportInvalidRequest(player, isTooFast ? "is faster than it can be" : "walks through a wall");
  sendMap(player);  // puts the player back to the last valid place
  return false;
}

void Travel::walk(Player& player, const PlayerMoveRequest& request) {
  auto& path = request.path;
  if (!player.isOnMap || !player.isAlive() || path.empty()) return;
  if (!acceptReport(player, path.front())) return;
  for (size_t i = 1; i < path.size(); ++i)
    if (!player.zone->ground->isLineFree(path[i - 1], path[i])) return world.reportInvalidRequest(player, "plans a way through a wall");
  player.path = path;
  player.passedCorner = 0;
  setPlace(player, path.front());
  // A single point is where the player has stopped; -1 makes the other clients walk the figure there.
  int passedCorner = path.size() == 1 ? -1 : 0;
  world.sendToViewers(player, MessageType::PLAYER_MOVE, {player.id, passedCorner, path}, &player);
}

void Travel::walkStep(Player& player, const PlayerMoveStepRequest& report) {
  if (!player.isOnMap || !player.isAlive()) return;
  if (!acceptReport(player, report.place)) return;
  if (report.step == PlayerMoveStepRequest::STOPPED) player.path.clear();
  else player.passedCorner = report.step;
  setPlace(player, report.place);
}

void Travel::relocate(Player& player, MapPoint place) {
  player.path.clear();
  player.relocatedAtMs = world.nowMs;
  setPlace(player, player.zone->ground->nearestFree(place));
}

void Travel::setPlace(Player& player, MapPoint place) {
  player.turnTo(place);
  auto previousPlace = std::exchange(player.place, place);
  world.sight.refreshView(player, previousPlace);
}

}  // namespace sandbox
