/*
 * Brings the hero into a map by sending messages from a fake server, and lets a test send more
 * players and monsters the same way. The constructor enters the map, waits for it, and then adds
 * the hero with the same kind of record that other players get. Tests can send further messages
 * through `server` and look at the result in `scene`.
 */
#pragma once
// Puts the hero into the peach grove, where a test can add other players and monsters. Needs installWorld.
//
//   TestMap map;
//   map.addPlayer(8, "云雀", 5, {900, 700});
//   map.addMonster(1, WOLF, {1000, 740});
#include <string>
#include <utility>

#include "core/events/modules.h"
#include "core/modules.h"
#include "data/model/hero/self_player_info.h"
#include "engine/app/app.h"
#include "protocol/fight.h"
#include "protocol/world.h"
#include "tests/support/fake_server.h"
#include "world/objects/scene_info.h"

class TestMap {
 public:
  static constexpr int MAP = 2002, SELF = 7, SPEED = 60;  // ids of the map and the hero; pixels per second
  static constexpr MapPoint PLACE{1220, 760};
  FakeServer server;
  SceneInfo& scene = sceneInfo();

  explicit TestMap(int career = 1, MapPoint place = PLACE) {
    // Set before any message goes out, because the player record with this id, sent below, stands
    // for the hero.
    selfInfo().userId = SELF;
    modules().open(ModuleType::scene);
    server.send(MessageType::MAP_ENTER, {MAP, place.x, place.y});
    // Frames must run before the map is there. Without this wait, the hero's record would be sent
    // while there is no current map.
    app().runUntil([&] { return scene.sceneMapList.current() != nullptr; });
    addPlayer(SELF, "少侠", career, place);
    app().runFrames(60);
  }

  static MapUserAdd::Player playerRecord(int64_t id, const std::string& name, int career, MapPoint place, std::vector<MapPoint> path = {}) {
    MapUserAdd::Player player{.userId = id, .maxHP = 100, .currentHP = 100, .speed = SPEED, .place = place, .path = std::move(path)};
    player.figure = {.nick = name, .level = 10, .career = Career{career}, .look = {.styles = {{1, 1}, {2, weaponStyle(career)}}}};
    return player;
  }
  void addPlayer(int64_t id, const std::string& name, int career, MapPoint place, std::vector<MapPoint> path = {}) {
    addPlayer(playerRecord(id, name, career, place, std::move(path)));
  }
  void addPlayer(const MapUserAdd::Player& player) { server.send(MessageType::MAP_USER_ADD, {{player}}); }
  // The monster walks at 30 pixels per second, half the speed of the players, and starts with 70
  // of 100 health.
  void addMonster(int id, int templateId, MapPoint place, MonsterPath path = {}, uint32_t state = RoleState::common) {
    server.send(MessageType::MAP_MONSTER_INFO_UPDATE, {{{.monsterId = id,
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
  // Career 1 gives 110101, career 2 gives 120101.
  static int weaponStyle(int career) { return 100000 + career * 10000 + 101; }
};
