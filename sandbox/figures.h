#pragma once
// What is on a map: players, monsters, dropped items, and spots to gather from.
#include <any>
#include <map>
#include <memory>
#include <optional>

#include "core/global_data.h"
#include "data/static/world/scene_obj_type.h"
#include "protocol/values.h"
#include "sandbox/hero.h"
#include "sandbox/map/ground.h"
#include "sandbox/map/walk.h"
#include "sandbox/powers.h"
#include "sandbox/server/session.h"

struct CollectTemplateInfo;
struct MapTemplateInfo;
struct MonsterTemplateInfo;

namespace sandbox {

struct Field;

struct Fighter {
  int kind = SceneObjType::player;
  int64_t id = 0;
  int level = 1;
  Field* field = nullptr;
  MapPoint place;
  MapPoint looks;  // direction that the figure faces, -1 to 1 on each axis; {0, 0}: it has not turned since it came to this map
  void turnTo(MapPoint there) {
    if (there != place) looks = {(there.x > place.x) - (there.x < place.x), (there.y > place.y) - (there.y < place.y)};
  }
  int hp = 0;
  Powers powers;
  uint32_t state = RoleState::common;
  int side = 0;            // in a dungeon instance: fighters of different sides can attack each other; 0 = no side
  int64_t foughtAt = 0;    // time in ms of the last hit that it dealt or took
  int64_t struckAt = 0;    // time in ms of the last hit that it dealt
  int64_t safeUntil = 0;   // time in ms until which it cannot be hit
  bool hasResult = false;  // its battle is over: it can neither attack nor be hit
  bool alive() const { return hp > 0; }
};

// A hero in the world, played by a human or, as a bot, by the sandbox.
struct Player : Fighter {
  Hero hero;
  Session* session = nullptr;
  bool onMap = false;  // the client has loaded the map and is told what surrounds the hero
  std::vector<MapPoint> path;
  int passed = 0;     // index in `path` of the last corner passed
  double stride = 0;  // pixels that the player was allowed to walk and has not walked yet
  int64_t heardAt = 0, movedAt = 0, savedAt = 0;
  std::map<const void*, std::any> visit;  // data kept until the player logs out; the key is the address of its PerVisit
  std::optional<MapPoint> risesAt;        // where the player revives after a death; nullopt = at the map's entry
  int gathering = 0;                      // id of the spot being gathered from, 0 = none
  int64_t gatheringSince = 0;
  int lentCombat = 0;  // added to the combat power that this player's client shows
  int speed() const { return hero.mounted ? 110 : 80; }
  // Health with which a dead player revives: half of the maximum. In a dungeon with sides it is the full maximum, as for the bots there.
  int lifeAfterReturn() const { return side != 0 ? powers.maxHP : powers.maxHP / 2 + 1; }
  template <class Record>
  void send(int type, const Record& record) {
    if (session) session->send(type, record);
  }
  void send(int type) {
    if (session) session->sendBytes(type, {});
  }
};

struct Monster : Fighter {
  const MonsterTemplateInfo* row = nullptr;
  MapPoint home;
  Walk walk;
  int64_t target = 0;     // id of the player that it hunts, 0 = none
  int64_t givesUpAt = 0;  // time in ms when it gives up its target, 0 = never
  int64_t mendsAt = 0;    // time in ms when it regains full health, unless it hunts again by then
  int64_t strikesAt = 0, wandersAt = 0, returnsAt = 0;
};

struct Drop {
  int id = 0, templateId = 0, count = 1;
  int64_t owner = 0;  // hero id, 0 = anybody may pick it up
  MapPoint place;
  int64_t since = 0;
};

// A place where players can gather something.
struct Spot {
  int id = 0;
  const CollectTemplateInfo* row = nullptr;
  MapPoint place;
  int64_t returnsAt = 0;  // time in ms when it is back after it was gathered; 0 = it is there
};

struct Field {
  int mapId = 0;
  bool instance = false;  // a separate instance of the map, made for a dungeon
  const MapTemplateInfo* map = nullptr;
  std::shared_ptr<const Ground> ground;
  std::map<int64_t, Player*> players;
  std::map<int, Monster> monsters;
  std::map<int, Drop> drops;
  std::map<int, Spot> spots;
};

// The client is told about everything up to this many map cells away, because its window shows more than the adjacent cells.
constexpr int CELLS_REPORTED = 2;

inline bool inReach(MapPoint a, MapPoint b) {
  constexpr int W = GlobalData::BROST_WIDTH, H = GlobalData::BROST_HEIGHT;
  return std::abs(a.x / W - b.x / W) <= CELLS_REPORTED && std::abs(a.y / H - b.y / H) <= CELLS_REPORTED;
}

}  // namespace sandbox
