/*
 * Sets up a sandbox whose tables hold four dungeons on the meadow, each with one mission and the
 * hare as boss, and brings two heroes into it. The constructor fills the tables, registers the two
 * dungeon kinds and then logs the heroes in. Tests send requests through the clients, while one
 * shared clock moves the server on; nothing happens on the server unless that clock advances.
 */
#pragma once
// A test with small dungeons in the small world.
#include "data/static/copies/copy_template.h"
#include "protocol/world.h"
#include "sandbox/bots/bots.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/dungeon_bots.h"
#include "tests/sandbox/fake_client.h"
#include "tests/sandbox/small_world.h"

inline constexpr int ALONE = 501, OPEN_TO_ALL = 502, FOR_A_TEAM = 503, WITH_HELPER = 504;

struct OpenCopy : sandbox::CopyKind {
  explicit OpenCopy(sandbox::World& theWorld) : CopyKind(theWorld, {OPEN_TO_ALL}, {.isShared = true}) {}
  void onMonsterSlain(sandbox::Run& run, sandbox::Monster&, sandbox::Player&) override { EXPECT_FALSE(run.members.empty()); }
};

// A bot kills the only monster, and so ends the dungeon, which then removes the bot.
struct HelperCopy : sandbox::CopyKind {
  explicit HelperCopy(sandbox::World& theWorld) : CopyKind(theWorld, {WITH_HELPER}, {}) {}
  // The bot starts at the monster's place, so the fight needs no player. `front()` requires that
  // the roster is not empty.
  void onBegin(sandbox::Run& run) override {
    CopyKind::onBegin(run);
    world.feature<sandbox::DungeonBots>().addBot(run.zone, world.bots.roster().front(), {.place = monsterPlace(run)});
  }
  void onEnded(sandbox::Run& run, sandbox::Player&) override { world.feature<sandbox::DungeonBots>().dismissAll(run.zone); }
  // By now `onEnded` has dismissed the killer, so reading the name checks that the reference still
  // leads to a whole player.
  void onMonsterKilled(sandbox::Monster&, sandbox::Player& killer) override { EXPECT_NE(killer.hero.name, ""); }  // called afterwards
};

struct SandboxCopies : testing::Test {
  static constexpr int64_t LOST_AFTER_MS = 1000 * sandbox::Copies::RETURN_TIMEOUT_SECONDS;  // a dungeon waits no longer for a player
  // The order of these members matters: the clock refers to the game and the clients to the clock,
  // so each must be built after, and destroyed before, what it uses.
  SmallWorld tables;
  sandbox::Sandbox game;
  Clock clock{game};
  FakeClient anna{clock}, ben{clock};
  std::vector<std::unique_ptr<FakeClient>> laterClients;  // of players who have logged in again
  sandbox::World& world = game.world;
  sandbox::Copies& copies = world.feature<sandbox::Copies>();

  SandboxCopies() {
    std::vector<CopyTemplateInfo> rows;
    std::vector<CopyMissionTemplateInfo> missions;
    // The second number is the limit of players, and the id serves as mission id too: 503 admits 3
    // heroes and has mission 503.
    for (auto [id, players] : {std::pair{ALONE, 1}, {OPEN_TO_ALL, 999}, {FOR_A_TEAM, 3}, {WITH_HELPER, 1}}) {
      rows.push_back({.copyId = id, .dayTimes = 1, .maxLevel = 99, .maxPlayer = players, .copyTime = 600, .missions = {id}});
      missions.push_back(
          {.copyId = id, .missionId = id, .mapId = SmallWorld::MEADOW, .needLevel = 1, .bossId = SmallWorld::HARE, .copper = 77});
    }
    fill(*allTemplates::copyTemplateList, rows);
    fill(*allTemplates::copyMissionTemplateList, missions);
    world.bots.botsPerMap = 0;
    world.feature<OpenCopy>();
    world.feature<HelperCopy>();
    for (auto [client, name] : {std::pair{&anna, "anna"}, {&ben, "ben"}}) {
      client->enter(name, name);
      client->send(MessageType::MAP_ENTER, {-1});
      enterMap(*client);
    }
  }
  sandbox::Player& hero(const char* name) { return *world.player(world.heroNamed(name)->id); }
  // Completes a change of map: the server announces the map, the client confirms that it is
  // loaded, and two steps of 50 ms let the server act on that.
  void enterMap(FakeClient& client) {
    client.expect(MessageType::MAP_ENTER, 3000);
    client.send(MessageType::MAP_ROUND_INFO);
    clock.advance(100);
  }
  void enterCopy(FakeClient& client, int copyId) {
    client.send(MessageType::ENTER_COPY, {copyId});
    enterMap(client);
  }
  // Logs the hero in. The hero arrives in town and, if a dungeon still waits for the hero, goes on to the dungeon.
  void logInAgain(const char* name) {
    // Held by pointer, so that earlier clients stay where they are when the vector grows.
    auto& client = *laterClients.emplace_back(std::make_unique<FakeClient>(clock));
    client.login(name, world.heroNamed(name)->id);
    EXPECT_EQ(client.expect(MessageType::LOGIN).mapId, SmallWorld::CITY);
    client.send(MessageType::MAP_ENTER, {-1});
    enterMap(client);
    if (client.receive(MessageType::MAP_ENTER)) client.send(MessageType::MAP_ROUND_INFO);
    clock.advance(100);
  }
  void quitCopy(FakeClient& client) {
    client.send(MessageType::QUIT_COPY);
    enterMap(client);
  }
};
