/*
 * Logs a hero in and plays the server's half of entering a map, so that a test starts with a HUD
 * in use. The constructor of FakeWorld goes from the tables to the role, the date and the skills,
 * then opens the scene and calls enterMap, which waits for the client before it adds the hero.
 * HudTest combines this with a screen that has the needed installs.
 */
#pragma once
// For tests of the HUD: puts a hero on a map from the game's tables. The test itself sends what a server would send.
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
#include "tests/support/fake_server.h"
#include "tests/support/screen_test.h"
#include "world/install.h"
#include "world/objects/scene_info.h"

inline const std::vector<Install> HUD{installNet, installWorld, installHud};

struct FakeWorld {
  static constexpr int SELF = 7, TOWN = 1001, FIELD = 2002;
  FakeServer server;

  explicit FakeWorld(int level = 12, int map = FIELD) {
    loadTables();
    Login login{.userId = SELF};
    auto& detail = login.self.detail;
    detail.figure.nick = "沈听澜";
    detail.figure.career = Career{1};
    detail.figure.level = level;
    detail.figure.combat = 28640;
    detail.maxHP = 1000;
    detail.currentHP = 820;
    // The experience grows with the level: level 12 gives 9000 + 1200 = 10200.
    login.self.exp = 9000 + 100 * level;
    login.self.money = {.gold = 128, .bindGold = 123456, .copper = 9000};
    enterRole(login);
    server.send(MessageType::SYS_DATE, {1700000000});
    server.send(MessageType::SKILL_INIT, {{{101, true, 1, 1}, {102, true, 1, 1}}});
    modules().open(ModuleType::scene);
    enterMap(map);
  }
  void enterMap(int map) {
    server.send(MessageType::MAP_ENTER, {map, 900, 700});
    // The client's own request shows that it has taken in the map; only then is the hero added,
    // and 40 frames let the result settle.
    app().runUntil([&] { return server.takeRequestCount(MessageType::MAP_ROUND_INFO) > 0; });
    server.send(MessageType::MAP_USER_ADD, {{playerRecord(SELF)}});
    app().runFrames(40);
  }
  // The monster has full health and stands level with the hero, by default at 950, 700.
  void addMonster(int id, int templateId, int hp, int distance = 50) {
    server.send(
        MessageType::MAP_MONSTER_INFO_UPDATE,
        {{{.monsterId = id, .templateId = templateId, .warState = 1, .x = 900 + distance, .y = 700, .maxHP = hp, .currentHP = hp}}});
  }
  static MapUserAdd::Player playerRecord(int64_t id) {
    MapUserAdd::Player player;
    player.userId = id;
    player.figure.nick = id == SELF ? "沈听澜" : "青禾";
    player.figure.career = id == SELF ? CareerType::career1 : CareerType::career3;
    player.figure.combat = 28640;
    // The level comes from the logged-in hero, so enterRole must have run before.
    player.figure.level = selfInfo().level;
    player.maxHP = 1000;
    player.currentHP = 820;
    player.speed = 80;
    player.place = {900, 700};
    return player;
  }
};

struct HudTest : ScreenTest {
  // The base class is built first, so the installs are in place when the world opens the scene.
  FakeWorld world;
  explicit HudTest(int level = 12, int map = FakeWorld::FIELD) : ScreenTest(HUD), world(level, map) {}
};
