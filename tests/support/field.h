/*
 * Builds protocol records and passes them through `server` to the client, so the scene changes by
 * the same messages as in play. The constructor opens the scene, enters the map and adds the hero;
 * after that, player() and monster() put others on the same map.
 */
#pragma once
// Plays the server and puts the hero into the peach grove, with other players and monsters around. Needs installWorld.
//
//   Field field;
//   field.player(8, "云雀", 5, {900, 700});
//   field.monster(1, WOLF, {1000, 740});
#include <string>
#include <utility>

#include "core/events/modules.h"
#include "core/modules.h"
#include "data/model/hero/self_player_info.h"
#include "engine/app/app.h"
#include "protocol/fight.h"
#include "protocol/world.h"
#include "tests/support/server_end.h"
#include "world/objects/scene_info.h"

class Field {
 public:
  static constexpr int MAP = 2002, SELF = 7, SPEED = 60;
  static constexpr MapPoint PLACE{1220, 760};
  ServerEnd server;
  SceneInfo& scene = sceneInfo();

  explicit Field(int career = 1, MapPoint place = PLACE) {
    // Set before any message, because the hero arrives below as an ordinary player entry that
    // carries this same id.
    selfInfo().userId = SELF;
    modules().open(ModuleType::scene);
    server.say(MessageType::MAP_ENTER, MapEnter{MAP, place.x, place.y});
    // Entering the map takes some frames. Without this wait the hero would be added while there is
    // no current map.
    app().until([&] { return scene.sceneMapList.current() != nullptr; });
    player(SELF, "少侠", career, place);
    app().frames(60);
  }

  static MapUserAdd::Player entry(int64_t id, const std::string& name, int career, MapPoint place, std::vector<MapPoint> path = {}) {
    MapUserAdd::Player entry{.userId = id, .maxHP = 100, .currentHP = 100, .speed = SPEED, .place = place, .path = std::move(path)};
    entry.figure = {.nick = name, .level = 10, .career = career, .look = {.styles = {{1, 1}, {2, weapon(career)}}}};
    return entry;
  }
  void player(int64_t id, const std::string& name, int career, MapPoint place, std::vector<MapPoint> path = {}) {
    add(entry(id, name, career, place, std::move(path)));
  }
  // The inner braces make a list of one player, so each call sends a message of its own.
  void add(const MapUserAdd::Player& entry) { server.say(MessageType::MAP_USER_ADD, MapUserAdd{{entry}}); }
  // A monster starts wounded, with 70 of 100 HP, and at half the players' speed: 60 / 2 = 30.
  void monster(int id, int templateId, MapPoint place, MonsterPath path = {}, uint32_t state = RoleState::common) {
    server.say(MessageType::MAP_MONSTER_INFO_UPDATE, MapMonsterInfoUpdate{{{.monsterId = id,
                                                                            .templateId = templateId,
                                                                            .warState = 1,
                                                                            .x = place.x,
                                                                            .y = place.y,
                                                                            .maxHP = 100,
                                                                            .currentHP = 70,
                                                                            .speed = SPEED / 2,
                                                                            .state = state,
                                                                            .path = std::move(path)}}});
  }

 private:
  // Gives each career its own template id: career 1 gets 100000 + 10000 + 101 = 110101, career 2
  // gets 120101.
  static int weapon(int career) { return 100000 + career * 10000 + 101; }
};
