#pragma once
// What is on a map: players, monsters, dropped items, and spots to gather from.
#include <any>
#include <map>
#include <memory>
#include <optional>
#include <set>

#include "core/global_data.h"
#include "protocol/scene_obj_type.h"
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

constexpr int64_t NEVER = INT64_MAX;  // as a time in memory; saved records and messages have 0 for it

struct Zone;

struct Fighter {
  SceneObjType::Type kind = SceneObjType::player;
  int64_t id = 0;
  int level = 1;
  Zone* zone = nullptr;
  MapPoint place;
  MapPoint facing;  // -1 to 1 on each axis; {0, 0}: it has not turned since it came to this map
  void turnTo(MapPoint target) {
    if (target != place) facing = {(target.x > place.x) - (target.x < place.x), (target.y > place.y) - (target.y < place.y)};
  }
  int hp = 0;
  int minHp = 0;  // no blow takes more; a boss keeps it until its next stage begins
  Powers powers;
  uint32_t state = RoleState::common;
  int side = 0;              // in a dungeon instance: fighters of different sides can attack each other; 0 = no side
  int64_t foughtAtMs = 0;    // last hit that it dealt or took
  int64_t attackedAtMs = 0;  // last hit that it dealt
  int64_t invulnerableUntilMs = 0;
  int toughness = 1;             // divides the damage that it takes
  int64_t leaptAtMs = 0;         // when a boss last leapt; attacks that arrive soon afterwards may be meant for its earlier place
  bool hasResult = false;        // its battle is over: it can neither attack nor be hit
  bool isRemoved = false;        // from the world, in this step; at its end, the fighter is deleted
  std::map<int, int64_t> buffs;  // by id of the row in buff.txt: time in ms when it ends
  bool hasBuff(int buffId) const { return buffs.contains(buffId); }
  bool isAlive() const { return hp > 0; }
};

// A hero in the world, played by a human or, as a bot, by the sandbox.
struct Player : Fighter {
  Hero hero;
  Session* session = nullptr;
  bool isOnMap = false;  // the client has loaded the map and is told what surrounds the hero
  std::vector<MapPoint> path;
  int passedCorner = 0;       // index in `path` of the last corner passed
  double walkAllowance = 0;   // pixels that the player has had time to walk and has not walked yet
  int64_t reportedAtMs = 0;   // last position report of the client
  int64_t relocatedAtMs = 0;  // when the server last moved the player; 0 = the client knows the new place
  int64_t savedAtMs = 0;
  std::map<const void*, std::any> visitData;  // data kept until the player logs out; the key is the address of its PerVisit
  std::optional<MapPoint> revivalPlace;       // nullopt = at the map's entry
  int gatheredSpotId = 0;                     // 0 = none
  int64_t gatheringSinceMs = 0;
  int lentCombat = 0;  // added to the combat power that this player's client shows
  int speed() const { return hero.isMounted ? 110 : 80; }
  // Health with which a dead player revives: half of the maximum. In a dungeon with sides it is the full maximum, as for the bots there.
  int revivalHp() const { return side != 0 ? powers.maxHP : powers.maxHP / 2 + 1; }
  template <class Record>
  void send(ServerMessage<Record> type, const std::type_identity_t<Record>& record) {
    if (session) session->send(type, record);
  }
  void send(ServerMessage<Unread> type) { send(type, {}); }
};

struct Monster : Fighter {
  const MonsterTemplateInfo* row = nullptr;
  MapPoint home;
  Walk walk;
  int64_t targetId = 0;  // the player that it hunts, 0 = none
  int64_t givesUpAtMs = NEVER;
  int64_t healsAtMs = NEVER;  // when it regains full health, unless it hunts again by then
  int64_t attacksAtMs = 0, wandersAtMs = 0, respawnsAtMs = 0;
  std::set<int64_t> attackerIds = {};  // players who have hit it since it had full health
  double enemyStrength = 1;            // of the hero whom this boss fights, see Monsters::strengthAgainst()
  std::any battle;                     // what a boss with special moves is doing
};

struct Drop {
  int id = 0, templateId = 0, count = 1;
  int64_t ownerId = 0;  // 0 = anybody may pick it up
  MapPoint place;
  int64_t droppedAtMs = 0;
};

// A place where players can gather something.
struct Spot {
  int id = 0;
  const CollectTemplateInfo* row = nullptr;
  MapPoint place;
  int64_t respawnsAtMs = 0;  // 0 = it is there
};

struct Zone {
  int mapId = 0;
  bool isInstance = false;  // a separate instance of the map, made for a dungeon
  const MapTemplateInfo* map = nullptr;
  std::shared_ptr<const Ground> ground;
  std::map<int64_t, Player*> players;
  std::map<int, Monster> monsters;
  std::map<int, Drop> drops;
  std::map<int, Spot> spots;
};

// The client is told about everything up to this many map cells away, because its window shows more than the adjacent cells.
constexpr int VIEW_DISTANCE_CELLS = 2;

inline bool isInView(MapPoint a, MapPoint b) {
  constexpr int CELL_WIDTH = GlobalData::BROST_WIDTH, CELL_HEIGHT = GlobalData::BROST_HEIGHT;
  int columns = std::abs(a.x / CELL_WIDTH - b.x / CELL_WIDTH), rows = std::abs(a.y / CELL_HEIGHT - b.y / CELL_HEIGHT);
  return columns <= VIEW_DISTANCE_CELLS && rows <= VIEW_DISTANCE_CELLS;
}

}  // namespace sandbox
