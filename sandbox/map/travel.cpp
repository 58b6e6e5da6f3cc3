#include "sandbox/map/travel.h"

#include <numbers>

#include "data/static/world/gate_template.h"
#include "data/static/world/map_template.h"
#include "data/static/world/npc_template.h"
#include "engine/base/text.h"
#include "sandbox/map/sight.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int GATE_REACH = 250;            // px; a client asks for the next map within 150 px of the gate
constexpr double MOST_LEAP = 500;          // px between two position reports; a client sends one every GRID_SIZE px
constexpr int64_t LONGEST_PAUSE = 30'000;  // ms for which a slow connection may delay reports, which then arrive all at once
// After the server has moved a player, a report within this distance (px) shows that the client knows the new place.
constexpr double NEARBY = 2.0 * GlobalData::GRID_SIZE;

Travel::Travel(World& theWorld) : Topic(theWorld) {
  on<MapEnterRequest>(MessageType::MAP_ENTER, [this](Player& player, auto& request) { enterMap(player, request.gateId); });
  on(MessageType::MAP_ROUND_INFO, [this](Player& player) { world.sight.arrive(player); });
  on<JumpMapRequest>(MessageType::JUMP_MAP, [this](Player& player, auto& request) {
    if (admits(player, request.mapId)) go(player, request.mapId);
  });
  on<UserFlyRequest>(MessageType::USER_FLY, [this](Player& player, auto& request) {
    if (admits(player, request.mapId)) go(player, request.mapId, MapPoint{request.x, request.y});
  });
  on<PlayerMoveRequest>(MessageType::PLAYER_MOVE, [this](Player& player, auto& request) { walk(player, request.path); });
  on<PlayerMoveStepRequest>(MessageType::PLAYER_MOVE_STEP,
                            [this](Player& player, auto& request) { stepped(player, request.place, request.step); });
  on<RiderUpdownRequest>(MessageType::RIDER_UPDOWN, [this](Player& player, auto& request) {
    player.hero.mounted = request.mounted;
    world.tell(player, MessageType::RIDER_UPDOWN, RiderUpdown{player.id, request.mounted, player.speed()});
  });
}

void Travel::show(Player& player) {
  world.sight.depart(player);
  player.path.clear();
  player.looks = {};
  player.stride = MOST_LEAP;
  player.send(MessageType::MAP_ENTER, MapEnter{player.hero.mapId, player.place.x, player.place.y});
}

bool Travel::admits(Player& player, int mapId) {
  if (!player.alive()) return world.refuse(player), false;  // the player has died since the client sent the request
  auto* field = world.openField(mapId);
  if (!field) return world.complain(player, "travels to map " + std::to_string(mapId) + ", which is not there"), false;
  auto& map = *field->map;
  if (player.level < map.minLevel) return world.refuse(player, filled("%s级后才能前往", map.minLevel)), false;
  if (map.maxLevel && player.level > map.maxLevel) return world.refuse(player, "你的等级已超出这张地图的限制"), false;
  return true;
}

void Travel::go(Player& player, int mapId, std::optional<MapPoint> place) { go(player, *world.openField(mapId), place); }

void Travel::go(Player& player, Field& field, std::optional<MapPoint> place) {
  int from = player.hero.mapId;
  world.sight.depart(player);
  player.field = &field;
  player.hero.mapId = field.mapId;
  player.place = besideOthers(player, place ? field.ground->nearest(*place) : entry(field, from));
  player.savedAt = 0;  // the next save includes the place, so that it fits the map
  show(player);
}

void Travel::toStart(Player& player) {
  int mapId = MapTemplateList::CITY_MAPID;
  if (!world.openField(mapId) && !allTemplates::mapTemplateList->getTemplates().empty())
    mapId = allTemplates::mapTemplateList->getTemplates().front().mapId;
  player.hero.mapId = mapId;
  if (auto* field = world.openField(mapId)) player.place = entry(*field);
  player.hero.x = player.place.x;
  player.hero.y = player.place.y;
}

// Returns the place, or a free one nearby if somebody already stands there: towards the map's middle, and so away from the gate.
MapPoint Travel::besideOthers(const Player& player, MapPoint place) const {
  constexpr int BESIDE = 80, RINGS = 4;  // BESIDE is in px
  constexpr double ASIDE[] = {0, 45, -45, 90, -90};
  auto& ground = *player.field->ground;
  auto isTaken = [&](MapPoint at) {
    return std::ranges::any_of(world.players, [&](auto& one) {
      return one.second.get() != &player && one.second->field == player.field && distance(one.second->place, at) < BESIDE / 2;
    });
  };
  if (!isTaken(place)) return place;
  MapPoint middle = ground.middle();
  double ahead = std::atan2(middle.y - place.y, middle.x - place.x);
  for (int px = BESIDE; px <= RINGS * BESIDE; px += BESIDE)
    for (double aside : ASIDE) {
      double angle = ahead + aside * std::numbers::pi / 180;
      MapPoint at{place.x + static_cast<int>(px * std::cos(angle)), place.y + static_cast<int>(px * std::sin(angle))};
      if (ground.free(at) && ground.free(place, at) && !isTaken(at)) return at;
    }
  return place;
}

// Where players arrive: beside the gate that leads back, on its side towards the map's middle. Without such a gate, they arrive
// beside an NPC on maps with monsters, and in the middle of other maps.
MapPoint Travel::entry(const Field& field, int fromMap, int gateId) const {
  auto middle = field.ground->middle();
  const GateTemplateInfo* back = nullptr;  // if several gates lead back, the one whose id is nearest to gateId
  for (auto& gate : allTemplates::gateTemplateList->getTemplates())
    if (gate.mapId == field.mapId && gate.nextMapId == fromMap &&
        (!back || std::abs(gate.templateId - gateId) < std::abs(back->templateId - gateId)))
      back = &gate;
  if (back) {
    MapPoint at{back->x, back->y};
    return field.ground->nearest(between(at, middle, std::min(1.0, 200 / std::max(1.0, distance(at, middle)))));
  }
  if (field.monsters.empty()) return middle;
  for (auto& npc : allTemplates::npcTemplateList->getTemplates())
    if (npc.mapId == field.mapId) return field.ground->nearest(whole(npc.rndPoints));
  return middle;
}

void Travel::enterMap(Player& player, int gateId) {
  if (gateId == -1) {
    if (!player.field && (player.field = world.openField(player.hero.mapId))) player.place = besideOthers(player, player.place);
    return show(player);
  }
  if (!player.onMap) return world.refuse(player);  // the player is already travelling elsewhere, and that journey continues
  auto* gate = allTemplates::gateTemplateList->getTemplate(gateId);
  bool there = gate && gate->mapId == player.hero.mapId && distance({gate->x, gate->y}, player.place) <= GATE_REACH;
  if (there && admits(player, gate->nextMapId))
    return go(player, gate->nextMapId, entry(*world.openField(gate->nextMapId), gate->mapId, gateId));
  if (!there) world.complain(player, "takes gate " + std::to_string(gateId) + ", which is not there");
  show(player);  // the client waits for a map, so it gets the current one
}

bool Travel::reach(Player& player, MapPoint place) {
  double far = distance(player.place, place), pace = pixelsPerMs(player.speed()) * 1.1;
  if (far <= NEARBY) player.movedAt = 0;
  // Ignores a report that still refers to the place from which the server has moved the player.
  else if (world.now - player.movedAt < LONGEST_PAUSE) return false;
  player.stride = std::min(MOST_LEAP + LONGEST_PAUSE * pace, player.stride + static_cast<double>(world.now - player.heardAt) * pace);
  player.heardAt = world.now;
  if (far > std::min(player.stride, MOST_LEAP)) world.complain(player, "is faster than it can be");
  else if (!player.field->ground->free(player.place, place)) world.complain(player, "walks through a wall");
  else return player.stride -= far, true;
  show(player);  // puts the player back to the last valid place
  return false;
}

void Travel::walk(Player& player, const std::vector<MapPoint>& path) {
  if (!player.onMap || !player.alive() || path.empty() || !reach(player, path.front())) return;
  for (size_t i = 1; i < path.size(); ++i)
    if (!player.field->ground->free(path[i - 1], path[i])) return world.complain(player, "plans a way through a wall");
  player.path = path;
  player.passed = 0;
  put(player, path.front());
  // A single point is where the player has stopped; -1 makes the other clients walk the figure there.
  int dropped = path.size() == 1 ? -1 : 0;
  world.tell(player, MessageType::PLAYER_MOVE, PlayerMove{player.id, dropped, path}, &player);
}

void Travel::stepped(Player& player, MapPoint place, int step) {
  if (!player.onMap || !player.alive() || !reach(player, place)) return;
  if (step == PlayerMoveStepRequest::STOPPED) player.path.clear();
  else player.passed = step;
  put(player, place);
}

void Travel::move(Player& player, MapPoint place) {
  player.path.clear();
  player.movedAt = world.now;
  put(player, player.field->ground->nearest(place));
}

void Travel::put(Player& player, MapPoint place) {
  player.turnTo(place);
  auto from = std::exchange(player.place, place);
  world.sight.moved(player, from);
}

}  // namespace sandbox
