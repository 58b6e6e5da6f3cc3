#pragma once
// The entities on a map.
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
  MapPoint looks;  // which way, -1 to 1 on both axes; both 0: he has not turned since he came to this map
  void turnTo(MapPoint there) {
    if (there != place) looks = {(there.x > place.x) - (there.x < place.x), (there.y > place.y) - (there.y < place.y)};
  }
  int hp = 0;
  Powers powers;
  uint32_t state = RoleState::common;
  int side = 0;            // in a copy: those of different sides may strike each other; 0: none
  int64_t foughtAt = 0;    // ms: the last blow that it dealt or took
  int64_t struckAt = 0;    // ms: the last one that it dealt itself
  int64_t safeUntil = 0;   // ms: no blow hits it before
  bool hasResult = false;  // of a battle: it neither strikes nor is struck
  bool alive() const { return hp > 0; }
};

// A hero in the world: a person's, or one that the sandbox plays.
struct Player : Fighter {
  Hero hero;
  Session* session = nullptr;
  bool onMap = false;          // has read the map and sees its surroundings
  std::vector<MapPoint> path;  // that is being walked
  int passed = 0;              // its corner passed last
  double stride = 0;           // pixels that it may have walked since it was last heard of
  int64_t heardAt = 0, movedAt = 0, savedAt = 0;
  std::map<const void*, std::any> visit;  // see PerVisit
  std::optional<MapPoint> risesAt;        // after a death; none: where one arrives on the map
  int gathering = 0;                      // a spot
  int64_t gatheringSince = 0;
  int lentCombat = 0;  // beside his own; only he sees it
  int speed() const { return hero.mounted ? 110 : 80; }
  int lifeAfterReturn() const { return side != 0 ? powers.maxHP : powers.maxHP / 2 + 1; }  // in a battle no less than the folk have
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
  int64_t target = 0;     // a player
  int64_t givesUpAt = 0;  // when it leaves its target alone; 0: never
  int64_t mendsAt = 0;    // when its wounds are gone, if it is left alone
  int64_t strikesAt = 0, wandersAt = 0, returnsAt = 0;
};

struct Drop {
  int id = 0, templateId = 0, count = 1;
  int64_t owner = 0;  // 0: anybody
  MapPoint place;
  int64_t since = 0;
};

// Something to gather.
struct Spot {
  int id = 0;
  const CollectTemplateInfo* row = nullptr;
  MapPoint place;
  int64_t returnsAt = 0;  // 0: it is there
};

struct Field {
  int mapId = 0;
  bool instance = false;  // of a copy
  const MapTemplateInfo* map = nullptr;
  std::shared_ptr<const Ground> ground;
  std::map<int64_t, Player*> players;
  std::map<int, Monster> monsters;
  std::map<int, Drop> drops;
  std::map<int, Spot> spots;
};

constexpr int CELLS_REPORTED = 2;  // each way around a player: a window shows more than the next one

inline bool inReach(MapPoint a, MapPoint b) {
  constexpr int W = GlobalData::BROST_WIDTH, H = GlobalData::BROST_HEIGHT;
  return std::abs(a.x / W - b.x / W) <= CELLS_REPORTED && std::abs(a.y / H - b.y / H) <= CELLS_REPORTED;
}

}  // namespace sandbox
