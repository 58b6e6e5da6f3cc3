/*
 * Prepares one logged-in hero in a sandbox that runs on the real tables, with shortcuts to strike,
 * to defeat and to stand before a boss. The tables are loaded once for the suite, before a test
 * builds its game. The members depend on each other in the order of their declaration: the clock
 * needs the game, anna needs the clock, and player refers to the hero anna has logged in.
 */
#pragma once
#include "data/static/hero/experience_template.h"
#include "data/static/table/table_loader.h"
#include "data/static/world/monster_template.h"
#include "sandbox/character/growth.h"
#include "sandbox/fight/monsters.h"
#include "tests/sandbox/fake_player.h"
#include "tests/support/strike.h"

// A test with one hero in the game's own tables and maps, which are built from assets/.
struct GameTablesTest : testing::Test {
  static void SetUpTestSuite() {
    ASSERT_TRUE(loadTables()) << "build the target \"resources\", and start the test in the project's folder";
  }

  sandbox::Sandbox game;
  Clock clock{game};
  FakePlayer anna{clock, "anna", "安娜"};
  sandbox::Player& player = *game.world.player(anna.id);

  void strike(sandbox::Fighter& attacker, sandbox::Fighter& target) {
    strikeUntilHurt(game.world.fight, attacker, target, attacker.kind == SceneObjType::player ? 1 : 0);
  }
  void defeat(sandbox::Fighter& attacker, sandbox::Fighter& target) {
    // One point of health is left, so the first strike that hurts also kills.
    target.hp = 1;
    strike(attacker, target);
  }
  // The hero can stand any attack there.
  void goToBoss(FakePlayer& client, int bossId) {
    auto& hero = *game.world.player(client.id);
    auto& row = *allTemplates::monsterTemplateList->getTemplate(bossId);
    MapPoint home = sandbox::toMapPoint(row.places.at(0));
    game.world.growth.addExperience(hero, allTemplates::experienceTemplateList->totalExpAt(row.level));
    // Set after the experience is added, so that health changed by new levels is overwritten.
    hero.hp = hero.powers.maxHP = 1'000'000;
    client.dropMessages();
    client.send(MessageType::USER_FLY, {row.sceneId, home.x - 100, home.y});
    ASSERT_TRUE(client.receiveMap());
  }
  // Needs a hero in a zone that has a boss, as after goToBoss(); otherwise there is no entry to
  // return.
  static sandbox::Monster& bossNear(const sandbox::Player& hero) {
    return std::ranges::find_if(hero.zone->monsters, [](auto& entry) { return entry.second.row->isBoss; })->second;
  }
};
