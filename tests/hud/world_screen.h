/*
 * Builds the world in which a HUD test runs. HudTest first installs the modules through
 * ScreenTest, then World logs the hero in, sends the date and his skills, opens the scene and
 * enters a map. After that the test talks to the client through the server member. The order
 * matters, since each step relies on what the previous ones have set up.
 */
#pragma once
// For tests of the HUD: puts a hero on a map from the starter tables. The test itself sends what a server would send.
#include "core/events/modules.h"
#include "core/modules.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/table/table_loader.h"
#include "hud/display.h"
#include "hud/install.h"
#include "net/install.h"
#include "protocol/account.h"
#include "protocol/fight.h"
#include "protocol/system.h"
#include "protocol/world.h"
#include "tests/support/screen_test.h"
#include "tests/support/server_end.h"
#include "world/install.h"
#include "world/objects/scene_info.h"

inline const std::vector<Install> HUD{installNet, installWorld, installHud};

struct World {
  static constexpr int SELF = 7, TOWN = 1001, FIELD = 2002;
  ServerEnd server;

  explicit World(int level = 12, int map = FIELD) {
    // Comes first, because the later steps look up templates in the tables.
    loadTables();
    Login login{.userId = SELF};
    auto& detail = login.self.detail;
    detail.figure.nick = "沈听澜";
    detail.figure.career = 1;
    detail.figure.level = level;
    detail.figure.combat = 28640;
    detail.maxHP = 1000;
    detail.currentHP = 820;
    login.self.exp = 9000 + 100 * level;
    login.self.money = {.gold = 128, .bindGold = 123456, .copper = 9000};
    enterRole(login);
    server.say(MessageType::SYS_DATE, SysDate{1700000000});
    server.say(MessageType::SKILL_INIT, SkillInit{{{101, true, 1, 1}, {102, true, 1, 1}}});
    modules().open(ModuleType::scene);
    enter(map);
  }
  void enter(int map) {
    server.say(MessageType::MAP_ENTER, MapEnter{map, 900, 700});
    // Waits until the client has asked for its surroundings, and only then sends the hero himself
    // as a player on the map.
    app().until([&] { return server.count(MessageType::MAP_ROUND_INFO) > 0; });
    server.say(MessageType::MAP_USER_ADD, MapUserAdd{{player(SELF)}});
    app().frames(40);
  }
  // Stands 50 to the side of the hero's place at 900, 700 unless told otherwise, and has full
  // health.
  void monster(int id, int templateId, int hp, int beside = 50) {
    server.say(
        MessageType::MAP_MONSTER_INFO_UPDATE,
        MapMonsterInfoUpdate{
            {{.monsterId = id, .templateId = templateId, .warState = 1, .x = 900 + beside, .y = 700, .maxHP = hp, .currentHP = hp}}});
  }
  static MapUserAdd::Player player(int64_t id) {
    MapUserAdd::Player entry;
    entry.userId = id;
    entry.figure.nick = id == SELF ? "沈听澜" : "青禾";
    entry.figure.career = id == SELF ? 1 : 3;
    entry.figure.combat = 28640;
    // Read from the hero, so enterRole must have run before.
    entry.figure.level = selfInfo().level;
    entry.maxHP = 1000;
    entry.currentHP = 820;
    entry.speed = 80;
    entry.place = {900, 700};
    return entry;
  }
};

struct HudTest : ScreenTest {
  // Built after the base class and destroyed before it, so the modules are there for its whole
  // life.
  World world;
  explicit HudTest(int level = 12, int map = World::FIELD) : ScreenTest(HUD), world(level, map) {}
  bool shown(std::string_view path) {  // whether the widget exists, and neither it nor a parent is disabled
    for (const Node* node = ScreenTest::scene().find(path); node; node = node->parent())
      if (auto* each = dynamic_cast<const Widget*>(node); each && !each->enabled()) return false;
    // If nothing was found, the loop did not run and the null pointer gives false.
    return ScreenTest::scene().find(path);
  }
};
