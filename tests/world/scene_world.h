/*
 * Provides the common ground for tests of the world: an installed scene, a server to send from and
 * a clock that moves only when a test runs frames. The constructor installs the world and sets
 * map, player id and two kinds of monsters. After that a test adds objects through messages and
 * calls runFrames() to let time pass. A map file is written and loaded only by tests that call
 * loadMap().
 */
#pragma once
// For tests that need the data of objects on a map, but draw no figures. The test acts as the server, and events are collected as texts.
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/world/direct_type.h"
#include "data/static/world/monster_template.h"
#include "engine/base/find.h"
#include "protocol/world.h"
#include "tests/support/fake_server.h"
#include "tests/support/models.h"
#include "tests/support/steps.h"
#include "world/install.h"
#include "world/objects/scene_info.h"

class SceneWorld : public ModelTest {
 protected:
  static constexpr int MAP = 1001, SELF = 7;
  FakeServer server;
  SceneInfo& scene;

  // The comma operator installs the world before the reference to its scene is taken.
  SceneWorld() : scene((installWorld(game), sceneInfo())) {
    scene.rules = {};  // drops the rules of the client, because tests set their own
    globalData.currentMapId = globalData.currentMapPath = MAP;
    // With -1 the player is in no dungeon.
    globalData.currentCopyId = -1;
    selfInfo().userId = SELF;
    fill(*allTemplates::monsterTemplateList, {{.monsterId = 1, .name = "hare"}, {.monsterId = 2, .name = "wolf"}});
  }
  ~SceneWorld() override { fill(*allTemplates::monsterTemplateList, {}); }

  void runFrames(int count, int lengthFactor = 1) {  // each takes lengthFactor/60 s
    for (int i = 0; i < count; ++i) {
      // The division drops the fraction, so 1 is added to keep a frame from being too short: 17 ms
      // for factor 1 and 34 ms for factor 2.
      clockMs_ += 1000 * lengthFactor / 60 + 1;
      ticks().enterFrame(clockMs_);
    }
  }
  bool runUntil(const std::function<bool()>& reached, int maxFrames = 600) {  // false after maxFrames
    // The condition is tested before each frame, so nothing runs if it already holds.
    for (int frame = 0; frame < maxFrames && !reached(); ++frame) runFrames(1);
    return reached();
  }
  void loadMap(std::initializer_list<int> blockedColumns = {}) {
    // The row is ignored, so a listed column is blocked from top to bottom. The file must exist
    // before loading starts.
    writeMap(maps_, MAP, [&](int column, int) { return contains(blockedColumns, column); });
    files::setFolders(maps_ / "", "");
    scene.sceneMapList.loadData(MAP);
    // Loading ends later than the call above, so the services run until the map is there.
    runServicesUntil([&] { return scene.sceneMapList.current() != nullptr; });
  }
  static MapUserAdd::Player playerRecord(int64_t id, MapPoint place, std::vector<MapPoint> path = {}) {
    MapUserAdd::Player player;
    player.userId = id;
    player.figure.nick = "p" + std::to_string(id);
    player.figure.career = CareerType::career1;
    player.figure.level = 1;
    player.maxHP = player.currentHP = 100;
    player.speed = 80;
    player.place = place;
    player.path = std::move(path);
    return player;
  }
  void addSelf(MapPoint place = {100, 100}) { server.send(MessageType::MAP_USER_ADD, {{playerRecord(SELF, place)}}); }
  // The place is cut to whole numbers. With hp 0 the server reports the monster as already dead.
  void addMonster(int id, Point place, int hp = 50, MonsterPath path = {}) {
    MapMonsterInfoUpdate::Monster monster{.monsterId = id,
                                          .templateId = 1,
                                          .x = static_cast<int>(place.x),
                                          .y = static_cast<int>(place.y),
                                          .maxHP = 50,
                                          .currentHP = hp,
                                          .speed = 80};
    monster.path = std::move(path);
    server.send(MessageType::MAP_MONSTER_INFO_UPDATE, {{monster}});
  }

 private:
  TestFolder maps_;
  // Starts at the present time of the shared clock, so that time does not run backwards between
  // tests.
  int64_t clockMs_ = ticks().currentTime();
};
