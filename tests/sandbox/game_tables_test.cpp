// Tests whether the tables and maps built from assets/ work with the rules of the sandbox server, from the first quests on.
#include "data/static/hero/experience_template.h"
#include "data/static/hero/skill_template.h"
#include "data/static/table/table_loader.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"
#include "data/static/world/gate_template.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "data/static/world/npc_template.h"
#include "protocol/system.h"
#include "protocol/tasks.h"
#include "sandbox/map/travel.h"
#include "tests/sandbox/fake_player.h"

// A fresh game for each career plays quests 1 and 2 as a client would: accept, fly to each
// monster, kill it with the basic attack, hand in. This catches tables in which a career is too
// weak, a monster is missing from its place or a quest cannot be finished.
TEST(GameTables, BeginnersOfEachCareerWinTheFirstQuests) {
  ASSERT_TRUE(loadTables()) << "build the target \"resources\", and start the test in the project's folder";

  for (int career = 1; career <= 6; ++career) {
    SCOPED_TRACE("career " + std::to_string(career));
    sandbox::Sandbox game;
    // Without bots on the maps, the outcome depends on the hero alone.
    game.world.bots.botsPerMap = 0;
    Clock clock{game};
    FakePlayer hero(clock, "anna", "安娜", career);
    auto& player = *game.world.players.at(hero.id);
    for (int quest : {1, 2}) {
      // Old messages are dropped before each request, so that expect() reads the answer to this
      // request and not an earlier update of the same type.
      hero.dropMessages();
      hero.send(MessageType::TASK_ACCEPT, {quest});
      EXPECT_EQ(hero.expect(MessageType::TASK_UPDATE).tasks.at(0).justAccepted, 1);
      auto& mission = allTemplates::taskTemplateList->getTemplate(quest)->taskMissions.at(0);
      for (auto& goal : mission.data)
        for (int64_t left = goal.count; left > 0; --left) {
          auto& row = *allTemplates::monsterTemplateList->getTemplate(goal.id);
          hero.dropMessages();
          auto home = sandbox::toMapPoint(row.places.at(0));
          hero.send(MessageType::USER_FLY, {row.sceneId, home.x, home.y});
          ASSERT_TRUE(hero.receiveMap());
          auto seen = hero.expect(MessageType::MAP_MONSTER_INFO_UPDATE).monsters;
          // Other kinds of monsters can stand near the same place, and killing them would not
          // count for this goal. The list has to be checked for being empty before the minimum is
          // taken, since std::ranges::min needs at least one element.
          std::erase_if(seen, [&](auto& monster) { return monster.templateId != row.monsterId; });
          ASSERT_FALSE(seen.empty());
          auto prey = std::ranges::min(seen, {}, [&](auto& monster) { return sandbox::distance({monster.x, monster.y}, hero.place); });
          // The second flight goes to where the nearest monster really stands, which may differ
          // from the place in its row.
          hero.send(MessageType::USER_FLY, {row.sceneId, prey.x, prey.y});
          ASSERT_TRUE(hero.receiveMap());
          EXPECT_GT(hero.killMonster(prey, row.serverMonsterType, sandbox::Fight::basicAttackOf(Career{career})->templateId), 0);
          // Checked after each single kill, so health has to stay above a quarter for the whole
          // quest, not just at its end.
          EXPECT_GT(player.hp, player.powers.maxHP / 4);
        }
      ASSERT_EQ(game.complaints.lines, std::vector<std::string>());
      hero.dropMessages();
      EXPECT_TRUE(hero.handIn(quest));
    }
    EXPECT_GE(player.level, 2);
  }
}

TEST(GameTables, TheWayFromAGateToAnNpcDoesNotLeadThroughTheGateAgain) {
  constexpr double GATE_REACH = 150, TALK = 100;  // distances in px at which the client enters a gate and talks to an NPC
  ASSERT_TRUE(loadTables());
  sandbox::Sandbox game;
  Clock clock{game};
  FakePlayer hero(clock, "anna", "安娜");
  auto& player = *game.world.players.at(hero.id);
  for (auto& gate : allTemplates::gateTemplateList->getTemplates()) {
    // Going to the next map and back puts the hero where someone arrives who has come through this
    // gate. That is the place from which the ways to the NPCs are measured.
    game.world.travel.travelTo(player, gate.nextMapId);
    game.world.travel.travelTo(player, gate.mapId);
    for (auto& npc : allTemplates::npcTemplateList->getTemplates()) {
      if (npc.mapId != gate.mapId) continue;
      MapPoint place{npc.sceneX, npc.sceneY};
      double way = sandbox::distance(player.place, place);
      // Samples the straight way every 10 px and stops where the hero is close enough to talk.
      // With a way of 135 px, the points at 0, 10, 20 and 30 are checked; with 100 px or less,
      // none is, which also keeps a way of zero out of the division.
      for (double walked = 0; walked < way - TALK; walked += 10)
        ASSERT_GT(sandbox::distance(sandbox::pointBetween(player.place, place, walked / way), {gate.x, gate.y}), GATE_REACH) << npc.name;
    }
  }
}

TEST(GameTables, EachMainQuestLeadsToTheNextWithoutAGap) {
  ASSERT_TRUE(loadTables());
  auto& quests = *allTemplates::taskTemplateList;
  auto opensAt = [](int npc) {
    return allTemplates::mapTemplateList->getTemplate(allTemplates::npcTemplateList->getTemplate(npc)->mapId)->minLevel;
  };
  // Experience that a hero has from main quests alone, added up in the order of the table. The
  // quests must therefore be listed in the order in which they are played.
  int64_t exp = 0;
  const TaskTemplateInfo* last = nullptr;
  for (auto& quest : quests.getTemplates()) {
    if (quest.taskType != TaskStaticInfo::chief) continue;
    SCOPED_TRACE(quest.title);
    // Compared before this quest's own awards are added. If the two quests before it give 100 and
    // 150, the level it needs may require 250 in total at most; otherwise the hero would be stuck
    // between them.
    EXPECT_GE(exp, allTemplates::experienceTemplateList->getTemplate(quest.minLv)->totalExp);
    // An NPC on a map that opens at a higher level than the quest could not be reached. The same
    // holds below for the NPC who ends each mission.
    EXPECT_GE(quest.minLv, opensAt(quest.acceptNpc));
    for (auto& mission : quest.taskMissions) {
      EXPECT_LE(mission.data.size(), 1u) << "the tracker shows one goal";
      EXPECT_GE(quest.minLv, opensAt(mission.finishNpc));
      exp += mission.awardExp;
    }
    last = &quest;
  }
  ASSERT_TRUE(last);
  // The final main quest has to be repeatable, so that a hero who has done them all still has one
  // to do.
  EXPECT_TRUE(last->canRepeat);
}

TEST(GameTables, MonstersLiveAwayFromGatesAndRevivalPointsAndKingsFromTheUpperEdge) {
  ASSERT_TRUE(loadTables());
  sandbox::Sandbox game;
  for (int mapId = 2002; mapId <= 2008; ++mapId) {
    auto* zone = game.world.openZone(mapId);
    ASSERT_TRUE(zone) << mapId;
    ASSERT_FALSE(zone->monsters.empty()) << mapId;
    for (auto& [id, monster] : zone->monsters) {
      SCOPED_TRACE(monster.row->name);
      // Measured from the place where heroes arrive without a gate. The gates have their own,
      // larger distance below.
      EXPECT_GT(sandbox::distance(monster.home, game.world.travel.arrivalPlace(*zone)), 200);
      for (auto* gate : allTemplates::gateTemplateList->getGateByScene(mapId))
        EXPECT_GT(sandbox::distance(monster.home, {gate->x, gate->y}), 290) << "gate " << gate->templateId;
      if (monster.row->isBoss) EXPECT_GE(monster.home.y, 500) << "the camera stops at the edge, and icons would cover the king";
    }
  }
}

TEST(GameTables, GoingThroughAGateAndBackLeadsToTheSamePlace) {
  ASSERT_TRUE(loadTables());
  sandbox::Sandbox game;
  // Finds the gate at which a hero comes out: the one nearest to the arrival place on the next
  // map. The template id is passed along with the map, so that two gates between the same maps can
  // be told apart. The next map needs at least one gate, or there is no minimum to dereference.
  auto behind = [&](const GateTemplateInfo& gate) {
    MapPoint place = game.world.travel.arrivalPlace(*game.world.openZone(gate.nextMapId), gate.mapId, gate.templateId);
    auto gates = allTemplates::gateTemplateList->getGateByScene(gate.nextMapId);
    return *std::ranges::min_element(gates, {}, [&](auto* one) { return sandbox::distance({one->x, one->y}, place); });
  };
  // Applying it twice must return to the start, so gate A leads to B and B to A. The comparison is
  // by address, which works because both lists refer to the same template objects.
  for (auto& gate : allTemplates::gateTemplateList->getTemplates()) EXPECT_EQ(behind(*behind(gate)), &gate) << gate.templateId;
}
