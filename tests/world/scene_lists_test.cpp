/*
 * Checks the scene's lists of players, monsters, pets and non-player characters, and what is built
 * on them, such as selection, automatic fighting and team invitations. A test sends the messages a
 * server would send, runs frames and then compares recorded events or asks a list. Adding an
 * object to a list and showing it are separate steps: others wait until a later frame lets them
 * appear, so the number of frames between message and check is part of each case.
 */
#include "core/events/global.h"
#include "core/events/icons.h"
#include "core/events/player.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/hero/skill_item_list.h"
#include "data/model/server_clock.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/copies/copy_id.h"
#include "data/static/hero/skill_template.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"
#include "data/static/world/npc_template.h"
#include "protocol/tasks.h"
#include "protocol/team.h"
#include "tests/world/scene_world.h"

using namespace GlobalEventType;
using Lists = SceneWorld;

TEST_F(Lists, ShowPlayersOneAfterTheOtherAndNotTooMany) {
  recordEvent(scene.scenePlayerList, sceneInfo_addPlayer, "player", &SceneObjInfo::getObjId);
  recordEvent(scene.scenePlayerList, sceneInfo_selfInfo, "self");
  // Besides the local player there are fourteen others, with ids 20 to 33, which is more than may
  // be shown at once.
  std::vector<MapUserAdd::Player> crowd{playerRecord(SELF, {100, 100})};
  for (int id = 20; id < 34; ++id) crowd.push_back(playerRecord(id, {200, 200}));
  server.send(MessageType::MAP_USER_ADD, {crowd});
  EXPECT_EQ(takeRecorded(), "player 7, self") << "the local player is shown at once";
  scene.rules.checkPlayerShow = [](auto& other) { return other.getObjId() != 20; };
  // One player is let in every twentieth frame, so nothing happens in the first nineteen.
  runFrames(19);
  EXPECT_EQ(takeRecorded(), "");
  runFrames(1);
  EXPECT_EQ(takeRecorded(), "player 21");
  EXPECT_TRUE(scene.scenePlayerList.getPlayer(20)->inWaiting) << "a hidden player does not delay the others";

  runFrames(20 * 15);
  auto shown = [&] {
    return std::ranges::count_if(scene.scenePlayerList.getNearlyPlayerList(), [](auto& each) { return !each.second->inWaiting; });
  };
  // Player 20 stays hidden by the rule, so thirteen others compete for the ten places.
  EXPECT_EQ(shown(), 11) << "the local player and ten others";
  // The message also names the local player, who must stay in the list and still be counted below.
  server.send(MessageType::MAP_USER_REMOVE, {{20, 21, SELF}});
  runFrames(20);
  EXPECT_EQ(shown(), 11) << "the next player takes the place of the one who has left";
  globalData.currentCopyId = CopyId::CHAOS;
  runFrames(20 * 5);
  // After two of the fourteen have left, twelve others remain, which makes 13 with the local
  // player.
  EXPECT_EQ(shown(), 13) << "in a dungeon everybody is shown";
}

TEST_F(Lists, ShowASelectedPlayerAlsoInACrowd) {
  addSelf();
  for (int id = 20; id < 34; ++id) server.send(MessageType::MAP_USER_ADD, {{playerRecord(id, {200, 200})}});
  // Fifteen rounds are more than enough to fill the ten places, so the last of the fourteen is
  // still waiting.
  runFrames(20 * 15);
  auto last = scene.scenePlayerList.getPlayer(33);
  ASSERT_TRUE(last->inWaiting);
  scene.setCurrentSelectObjInfo(last);
  runFrames(20);
  EXPECT_FALSE(last->inWaiting);
}

TEST_F(Lists, ShowPlayersInViewBeforeOthers) {
  // The left part of the map, up to x = 1000, counts as the visible part.
  scene.rules.isInSight = [](auto& info) { return info.getPosition().x < 1000; };
  std::vector<MapUserAdd::Player> crowd{playerRecord(SELF, {100, 100})};
  for (int id = 20; id < 32; ++id) crowd.push_back(playerRecord(id, {1200, 100}));
  server.send(MessageType::MAP_USER_ADD, {crowd});
  runFrames(20 * 12);
  // Counts the shown players from fromX up to but not including toX, so the two ranges used below
  // do not overlap.
  auto shown = [&](float fromX, float toX) {
    return std::ranges::count_if(scene.scenePlayerList.getNearlyPlayerList(), [=](auto& each) {
      float x = each.second->getPosition().x;
      return !each.second->inWaiting && x >= fromX && x < toX;
    });
  };
  EXPECT_EQ(shown(1000, 2000), 10) << "shown already, because nobody is in view";
  // All places are taken by players out of view, so the two new ones in view can only appear if
  // two others give way.
  server.send(MessageType::MAP_USER_ADD, {{playerRecord(40, {200, 100}), playerRecord(41, {200, 100})}});
  runFrames(20 * 3);
  // These are the local player and the two new ones. With eight others, the limit of ten besides
  // the local player still holds.
  EXPECT_EQ(shown(0, 1000), 3);
  EXPECT_EQ(shown(1000, 2000), 8);
  server.send(MessageType::MAP_USER_REMOVE, {{40}});
  runFrames(20);
  EXPECT_EQ(shown(1000, 2000), 9) << "a player who had made room is shown again";
}

TEST_F(Lists, KeepADeadMonsterForASecond) {
  recordEvent(scene.sceneMonsterList, sceneInfo_addMonster, "monster", &SceneObjInfo::getObjId);
  recordEvent(scene.sceneMonsterList, sceneInfo_addMonsterToDeadList, "dead", &SceneObjInfo::getObjId);
  addSelf();
  for (int id = 1; id <= 3; ++id) addMonster(id, {300, 300});
  addMonster(4, {300, 300}, 0);
  EXPECT_FALSE(scene.sceneMonsterList.getMonster(4)) << "the server reported it dead";
  runFrames(15);
  EXPECT_EQ(takeRecorded(), "monster 1, monster 2, monster 3");
  auto hare = scene.sceneMonsterList.getMonster(1);
  scene.setCurrentSelectObjInfo(hare);
  // The second call repeats the death, as can happen when several reports arrive for the same
  // monster.
  hare->setCurrentHp(0);
  hare->setCurrentHp(0);
  // The id has already been replaced by -1 when the event is sent, so listeners cannot find the
  // monster by its old id.
  EXPECT_EQ(takeRecorded(), "dead -1") << "the death is reported once, and the id is free for a new monster";
  EXPECT_FALSE(scene.getCurrentSelectObjInfo());
  EXPECT_FALSE(scene.sceneMonsterList.getMonster(1));
  addMonster(1, {500, 500});  // a new monster with the same id
  EXPECT_TRUE(scene.sceneMonsterList.getMonster(1));
  // These frames last 34 ms each, so 29 of them take 986 ms. The thirtieth brings the time to 1020
  // ms, past the second for which a dead monster is kept.
  runFrames(29, 2);
  EXPECT_EQ(takeRecorded(), "monster 1");
  EXPECT_FALSE(hare->hasEnded());
  runFrames(1, 2);
  EXPECT_TRUE(hare->hasEnded());
}

TEST_F(Lists, FindPlayersByNameAndMonstersThatCanBeSelected) {
  MonsterTemplateInfo scenery{.monsterId = 2, .name = "stone"};
  scenery.operateType = 100;  // cannot be selected
  fill(*allTemplates::monsterTemplateList, {{.monsterId = 1, .name = "hare"}, scenery});
  addSelf();
  // A second player has the same name but comes from server 2, so the name alone does not identify
  // him.
  auto namesake = playerRecord(21, {200, 200});
  namesake.figure.nick = "p20";
  namesake.figure.serverId = 2;
  server.send(MessageType::MAP_USER_ADD, {{playerRecord(20, {200, 200}), namesake}});
  // The last pair asks for "p2", the beginning of both names, and must find nobody.
  for (auto [serverId, nick, id] : {std::tuple{0, "p20", 20}, {2, "p20", 21}, {3, "p20", 0}, {0, "p2", 0}}) {
    auto found = scene.scenePlayerList.getPlayerByNick(serverId, nick);
    EXPECT_EQ(found ? found->getObjId() : 0, id) << serverId << ' ' << nick;
  }

  // No monster may be attacked under this rule, yet the search by place must still return one.
  scene.rules.monsterCanBeAttack = [](auto&) { return false; };
  server.send(MessageType::MAP_MONSTER_INFO_UPDATE,
              {{{.monsterId = 1, .templateId = 2, .x = 110, .y = 100, .maxHP = 50, .currentHP = 50}}});
  // The stone at x = 110 is nearest, then come hares at 200, 300 and 400. The one at 200 dies
  // below, which leaves monster 3.
  for (int id = 2; id <= 4; ++id) addMonster(id, {100.f * static_cast<float>(id), 100});
  scene.sceneMonsterList.getMonster(2)->setCurrentHp(0);
  EXPECT_EQ(scene.sceneMonsterList.getSelectMonsterNearPoint({100, 100})->getObjId(), 3) << "neither the stone nor the dead hare";
}

TEST_F(Lists, OfferAutoFightTheFirstOfItsSkillsThatIsReady) {
  std::vector<SkillTemplateInfo> rows(3);
  for (int id = 1; auto& row : rows) {
    row.templateId = id++;
    // Skill 1 is not meant for automatic fighting, so the search has to pass over it and over 99.
    row.isAFKUse = row.templateId > 1;
    row.coldDownTime = {5000};
  }
  const TableRows skills(*allTemplates::skillTemplateList, rows);
  models::systemDateInfo->syncSystemDate(86400);
  for (int id : {99, 1, 2, 3}) models::skillList->addSkill(make<SkillItemInfo>(id));  // 99 has no row in the table
  AFKInfo afk;
  afk.setDefault();
  for (int id : {2, 3}) {
    auto skill = afk.getAfkSkill();
    ASSERT_TRUE(skill);
    EXPECT_EQ(skill->templateId, id);
    // Using the skill starts its cooldown, so the next round must get the following skill. After
    // skill 3 none is left.
    skill->setLastUseTime(serverMs());
  }
  EXPECT_FALSE(afk.getAfkSkill());
}

TEST_F(Lists, RemoveMonstersThatTheServerNoLongerReports) {
  addSelf();
  addMonster(1, {2400, 700});
  addMonster(2, {3000, 700});
  scene.setCurrentSelectObjInfo(scene.sceneMonsterList.getMonster(2));
  // The list of the server may be unsorted, repeat an id or name monsters that are not known here.
  // Only 1 is both known and reported.
  scene.sceneMonsterList.removeOutBrostMonster({3, 5, 1, 3});
  EXPECT_TRUE(scene.sceneMonsterList.getMonster(1));
  EXPECT_FALSE(scene.sceneMonsterList.getMonster(2));
  EXPECT_FALSE(scene.getCurrentSelectObjInfo()) << "a removed monster cannot stay the target";
}

TEST_F(Lists, LetPetsFollowTheirOwner) {
  recordEvent(scene.scenePetList, sceneInfo_addPet, "pet", &SceneObjInfo::getObjId);
  // Pets are listed under the id of their owner, which is why the events below name 7 and 8
  // although both pets have petId 1.
  auto self = playerRecord(SELF, {1000, 1000}), other = playerRecord(8, {1000, 1000});
  self.petId = other.petId = 1;
  server.send(MessageType::MAP_USER_ADD, {{self, other}});
  EXPECT_EQ(takeRecorded(), "pet 7") << "the local player's pet is shown at once";
  runFrames(30);
  EXPECT_EQ(takeRecorded(), "pet 8") << "the other pet is shown after its owner";
  auto pet = scene.scenePetList.selfPet();
  pet->setScenePos({1000, 1000});
  auto& owner = *scene.scenePlayerList.selfPlayer;
  // Each step changes y a little, so three separate moves are counted, one short of the check.
  for (int i = 1; i <= 3; ++i) owner.setScenePos({1200, 1000.f + static_cast<float>(i)});
  runFrames(30);
  EXPECT_EQ(pet->getPosition(), (Point{1000, 1000})) << "the pet checks the distance only at every fourth step of its owner";
  // This is the fourth step, at which the pet notices that its owner is 200 away and sets off.
  owner.setScenePos({1200, 1000});
  runFrames(60);
  EXPECT_EQ(pet->getPosition(), (Point{1200, 1000})) << "without map data, the pet cannot stop earlier";
  // A pet id of 0 means that the player has no pet out.
  server.send(MessageType::MAP_PET_UPDATE, {SELF, 0});
  EXPECT_FALSE(scene.scenePetList.selfPet()) << "the pet was put away";
}

TEST_F(Lists, SelectTheNearestObjectOfTheAllowedKinds) {
  addSelf({100, 100});
  server.send(MessageType::MAP_USER_ADD, {{playerRecord(8, {300, 100})}});
  addMonster(1, {300, 100});
  addMonster(2, {700, 100});
  auto id = [](const Ref<SceneObjInfo>& info) { return info ? info->getObjId() : 0; };
  // The local player stands exactly at this point, but he is not a candidate.
  EXPECT_EQ(id(scene.getNearlySelectable({100, 100}, {.players = true, .monsters = true})), 8)
      << "at the same distance, the player comes before the monster";
  EXPECT_EQ(id(scene.getNearlyAttackableRoleInfo({100, 100})), 1);
  scene.sceneMonsterList.removeMonster(1);
  EXPECT_EQ(id(scene.getNearlyAttackableRoleInfo({100, 100})), 0) << "600 away is too far";
  // From x = 101 the second monster is 599 away, just within reach.
  EXPECT_EQ(id(scene.getNearlyAttackableRoleInfo({101, 100})), 2);
  scene.setCurrentSelectObjInfo(scene.scenePlayerList.selfPlayer);
  EXPECT_FALSE(scene.getCurrentSelectObjInfo()) << "the local player cannot be the target";
}

TEST_F(Lists, MarkNpcsWithTasks) {
  constexpr int ELDER = 5, TASK = 1;
  const TableRows npcs(*allTemplates::npcTemplateList, {{.templateId = ELDER, .picPath = "1", .mapId = MAP}});
  constexpr int DAY = 86400;
  models::systemDateInfo->syncSystemDate(DAY);
  // The task is open from level 2 to 9 and can be repeated each day. It asks for three kills of
  // monster 1 and starts and ends with the same character.
  TaskTemplateInfo task{.taskId = TASK, .canRepeat = true, .maxLv = 9, .minLv = 2, .acceptNpc = ELDER, .repeatDay = 1};
  task.taskMissions = {{.condition = TaskStaticInfo::C_KILLMONSTER, .data = {{1, 3}}, .finishNpc = ELDER}};
  const TableRows tasks(*allTemplates::taskTemplateList, {task});
  // The event alone fills the list of characters for this map, so no map file has to be loaded.
  scene.sceneMapList.dispatch(sceneInfo_mapData, MAP);
  auto elder = scene.sceneNpcList.getNpc(ELDER);
  EXPECT_EQ(elder->getTaskState(), SceneNpcInfo::none);
  selfInfo().setLevel(1);
  selfInfo().setLevel(2);
  EXPECT_EQ(elder->getTaskState(), SceneNpcInfo::accept) << "the player has reached the task's level";
  // missing is the number of kills still needed, as text. While it is above 0 the task is not
  // done, and at 0 it can be handed in.
  auto stateAfterUpdate = [&](const char* missing, bool submitted) {
    models::taskItemList->apply(
        TaskUpdate{{{.taskId = TASK, .submitted = submitted, .finishDate = ServerTime{DAY}, .needCounts = missing}}});
    return elder->getTaskState();
  };
  EXPECT_EQ(stateAfterUpdate("3", false), SceneNpcInfo::notDone);
  EXPECT_EQ(stateAfterUpdate("0", false), SceneNpcInfo::submit);
  EXPECT_EQ(stateAfterUpdate("", true), SceneNpcInfo::none);
  models::systemDateInfo->syncSystemDate(2 * DAY);
  // The new date alone is not enough to rely on. The hourly event makes the list work out the
  // marks again.
  bus().dispatch(global_systemHour);
  EXPECT_EQ(elder->getTaskState(), SceneNpcInfo::accept) << "on the next day, the task is offered again";
}

TEST_F(Lists, InviteTheTenNearestPlayers) {
  addSelf();
  for (auto [others, invited] : {std::pair{2, 2}, {14, 10}}) {
    // The second round sends players 20 and 21 again, who must not count twice. No frames run
    // here, so players still waiting to be shown are invited as well.
    for (int id = 20; id < 20 + others; ++id) server.send(MessageType::MAP_USER_ADD, {{playerRecord(id, {200, 200})}});
    bus().dispatch(quickIcon_teamInvite);
    EXPECT_EQ(server.takeRequestCount(MessageType::TEAM_INVITE), invited);
  }
  // This player is 10 away from the local player, while the others are about 141 away.
  server.send(MessageType::MAP_USER_ADD, {{playerRecord(99, {110, 100})}});
  bus().dispatch(quickIcon_teamInvite);
  EXPECT_EQ(server.takeRequest(MessageType::TEAM_INVITE)->nick, "p99") << "the nearest player is invited first";
}
