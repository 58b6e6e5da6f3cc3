#pragma once
// For tests that need the data of objects on a map, but draw no figures. The test acts as the server, and events are collected as texts.
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/world/direct_type.h"
#include "data/static/world/monster_template.h"
#include "protocol/world.h"
#include "tests/support/models.h"
#include "tests/support/server_end.h"
#include "tests/support/steps.h"
#include "world/install.h"
#include "world/objects/scene_info.h"

class SceneWorld : public ModelTest {
 protected:
  static constexpr int MAP = 1001, SELF = 7;
  ServerEnd server;
  SceneInfo& scene;

  SceneWorld() : scene((installWorld(game), sceneInfo())) {
    scene.rules = {};  // drops the rules of the client, because tests set their own
    globalData.currentMapId = globalData.currentMapPath = MAP;
    globalData.currentCopyId = -1;
    selfInfo().userId = SELF;
    fill(*allTemplates::monsterTemplateList, {{.monsterId = 1, .name = "hare"}, {.monsterId = 2, .name = "wolf"}});
  }
  ~SceneWorld() override { fill(*allTemplates::monsterTemplateList, {}); }

  void frames(int count, int each = 1) {
    for (int i = 0; i < count; ++i) ticks().enterFrame(clock_ += 1000 * each / 60 + 1);
  }
  void readMap(std::initializer_list<int> walls = {}) {  // walls: blocked columns of cells
    writeMap(maps_, MAP, [&](int column, int) { return std::ranges::find(walls, column) != walls.end(); });
    files::folders(maps_ / "", "");
    scene.sceneMapList.loadData(MAP);
    stepUntil([&] { return scene.sceneMapList.current() != nullptr; });
  }
  static MapUserAdd::Player player(int64_t id, MapPoint place, std::vector<MapPoint> path = {}) {
    MapUserAdd::Player entry;
    entry.userId = id;
    entry.figure.nick = "p" + std::to_string(id);
    entry.figure.career = entry.figure.level = 1;
    entry.maxHP = entry.currentHP = 100;
    entry.speed = 80;
    entry.place = place;
    entry.path = std::move(path);
    return entry;
  }
  void arrive(MapPoint place = {100, 100}) { server.say(MessageType::MAP_USER_ADD, MapUserAdd{{player(SELF, place)}}); }
  void monster(int id, Point place, int hp = 50, MonsterPath path = {}) {
    MapMonsterInfoUpdate::Monster entry{.monsterId = id,
                                        .templateId = 1,
                                        .x = static_cast<int>(place.x),
                                        .y = static_cast<int>(place.y),
                                        .maxHP = 50,
                                        .currentHP = hp,
                                        .speed = 80};
    entry.path = std::move(path);
    server.say(MessageType::MAP_MONSTER_INFO_UPDATE, MapMonsterInfoUpdate{{entry}});
  }

 private:
  TestFolder maps_;
  int64_t clock_ = ticks().currentTime();
};
