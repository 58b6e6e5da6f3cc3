#include "core/events/global.h"
#include "core/events/icons.h"
#include "core/events/player.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/hero/skill_item_list.h"
#include "data/model/system_date_info.h"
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
  hears(scene.scenePlayerList, sceneInfo_addPlayer, "player");
  hears(scene.scenePlayerList, sceneInfo_selfInfo, "self");
  std::vector<MapUserAdd::Player> crowd{player(SELF, {100, 100})};
  for (int id = 20; id < 34; ++id) crowd.push_back(player(id, {200, 200}));
  server.say(MessageType::MAP_USER_ADD, MapUserAdd{crowd});
  EXPECT_EQ(take(), "player, self") << "the local player is shown at once";
  scene.rules.checkPlayerShow = [](auto& other) { return other.getObjId() != 20; };
  frames(19);
  EXPECT_EQ(take(), "");
  frames(1);
  EXPECT_EQ(take(), "player");
  EXPECT_TRUE(scene.scenePlayerList.getPlayer(20)->inWaiting) << "a hidden player does not delay the others";

  frames(20 * 15);
  auto shown = [&] {
    return std::ranges::count_if(scene.scenePlayerList.getNearlyPlayerList(), [](auto& each) { return !each.second->inWaiting; });
  };
  EXPECT_EQ(shown(), 11) << "the local player and ten others";
  server.say(MessageType::MAP_USER_REMOVE, MapUserRemove{{20, 21, SELF}});
  frames(20);
  EXPECT_EQ(shown(), 11) << "the next player takes the place of the one who has left";
  globalData.currentCopyId = CopyId::CHAOS;
  frames(20 * 5);
  EXPECT_EQ(shown(), 13) << "in a dungeon everybody is shown";
}

TEST_F(Lists, ShowASelectedPlayerAlsoInACrowd) {
  arrive();
  for (int id = 20; id < 34; ++id) server.say(MessageType::MAP_USER_ADD, MapUserAdd{{player(id, {200, 200})}});
  frames(20 * 15);
  auto last = scene.scenePlayerList.getPlayer(33);
  ASSERT_TRUE(last->inWaiting);
  scene.setCurrentSelectObjInfo(last);
  frames(20);
  EXPECT_FALSE(last->inWaiting);
}

TEST_F(Lists, ShowPlayersInViewBeforeOthers) {
  scene.rules.isInSight = [](auto& info) { return info.getPosition().x < 1000; };
  std::vector<MapUserAdd::Player> crowd{player(SELF, {100, 100})};
  for (int id = 20; id < 32; ++id) crowd.push_back(player(id, {1200, 100}));
  server.say(MessageType::MAP_USER_ADD, MapUserAdd{crowd});
  frames(20 * 12);
  auto shown = [&](float fromX, float toX) {
    return std::ranges::count_if(scene.scenePlayerList.getNearlyPlayerList(), [=](auto& each) {
      float x = each.second->getPosition().x;
      return !each.second->inWaiting && x >= fromX && x < toX;
    });
  };
  EXPECT_EQ(shown(1000, 2000), 10) << "shown already, because nobody is in view";
  server.say(MessageType::MAP_USER_ADD, MapUserAdd{{player(40, {200, 100}), player(41, {200, 100})}});
  frames(20 * 3);
  EXPECT_EQ(shown(0, 1000), 3);
  EXPECT_EQ(shown(1000, 2000), 8);
  server.say(MessageType::MAP_USER_REMOVE, MapUserRemove{{40}});
  frames(20);
  EXPECT_EQ(shown(1000, 2000), 9) << "a player who had made room is shown again";
}

TEST_F(Lists, KeepADeadMonsterForASecond) {
  hears(scene.sceneMonsterList, sceneInfo_addMonster, "monster");
  hears(scene.sceneMonsterList, sceneInfo_addMonsterToDeadList, "dead");
  arrive();
  for (int id = 1; id <= 3; ++id) monster(id, {300, 300});
  monster(4, {300, 300}, 0);
  EXPECT_FALSE(scene.sceneMonsterList.getMonster(4)) << "the server reported it dead";
  frames(15);
  EXPECT_EQ(take(), "monster, monster, monster");
  auto hare = scene.sceneMonsterList.getMonster(1);
  scene.setCurrentSelectObjInfo(hare);
  hare->setCurrentHp(0);
  hare->setCurrentHp(0);
  EXPECT_EQ(take(), "dead") << "the death is reported only once";
  EXPECT_FALSE(scene.getCurrentSelectObjInfo());
  EXPECT_FALSE(scene.sceneMonsterList.getMonster(1));
  monster(1, {500, 500});  // a new monster with the same id
  EXPECT_TRUE(scene.sceneMonsterList.getMonster(1));
  frames(29, 2);
  EXPECT_EQ(take(), "monster");
  EXPECT_FALSE(hare->ended());
  frames(1, 2);
  EXPECT_TRUE(hare->ended());
}

TEST_F(Lists, FindPlayersByNameAndMonstersThatCanBeSelected) {
  MonsterTemplateInfo scenery{.monsterId = 2, .name = "stone"};
  scenery.operateType = 100;  // cannot be selected
  fill(*allTemplates::monsterTemplateList, {{.monsterId = 1, .name = "hare"}, scenery});
  arrive();
  auto namesake = player(21, {200, 200});
  namesake.figure.nick = "p20";
  namesake.figure.serverId = 2;
  server.say(MessageType::MAP_USER_ADD, MapUserAdd{{player(20, {200, 200}), namesake}});
  for (auto [serverId, nick, id] : {std::tuple{0, "p20", 20}, {2, "p20", 21}, {3, "p20", 0}, {0, "p2", 0}}) {
    auto found = scene.scenePlayerList.getPlayerByNick(serverId, nick);
    EXPECT_EQ(found ? found->getObjId() : 0, id) << serverId << ' ' << nick;
  }

  scene.rules.monsterCanBeAttack = [](auto&) { return false; };
  server.say(MessageType::MAP_MONSTER_INFO_UPDATE,
             MapMonsterInfoUpdate{{{.monsterId = 1, .templateId = 2, .x = 110, .y = 100, .maxHP = 50, .currentHP = 50}}});
  for (int id = 2; id <= 4; ++id) monster(id, {100.f * static_cast<float>(id), 100});
  scene.sceneMonsterList.getMonster(2)->setCurrentHp(0);
  EXPECT_EQ(scene.sceneMonsterList.getSelectMonsterNearPoint({100, 100})->getObjId(), 3) << "neither the stone nor the dead hare";
}

TEST_F(Lists, OfferAutoFightTheFirstOfItsSkillsThatIsReady) {
  std::vector<SkillTemplateInfo> rows(3);
  for (int id = 1; auto& row : rows) {
    row.templateId = id++;
    row.isAFKUse = row.templateId > 1;
    row.coldDownTime = {5000};
  }
  fill(*allTemplates::skillTemplateList, rows);
  models::systemDateInfo->syncSystemDate(86400);
  for (int id : {99, 1, 2, 3}) models::skillList->addSkill(make<SkillItemInfo>(id));  // 99 has no row in the table
  AFKInfo afk;
  afk.setDefault();
  for (int id : {2, 3}) {
    auto skill = afk.getAfkSkill();
    ASSERT_TRUE(skill);
    EXPECT_EQ(skill->templateId, id);
    skill->setLastUseTime(models::systemDateInfo->getSystemTime());
  }
  EXPECT_FALSE(afk.getAfkSkill());
  fill(*allTemplates::skillTemplateList, {});
}

TEST_F(Lists, RemoveMonstersThatTheServerNoLongerReports) {
  arrive();
  monster(1, {2400, 700});
  monster(2, {3000, 700});
  scene.setCurrentSelectObjInfo(scene.sceneMonsterList.getMonster(2));
  scene.sceneMonsterList.removeOutBrostMonster({3, 5, 1, 3});
  EXPECT_TRUE(scene.sceneMonsterList.getMonster(1));
  EXPECT_FALSE(scene.sceneMonsterList.getMonster(2));
  EXPECT_FALSE(scene.getCurrentSelectObjInfo()) << "a removed monster cannot stay the target";
}

TEST_F(Lists, LetPetsFollowTheirOwner) {
  hears(scene.scenePetList, sceneInfo_addPet, "pet");
  auto self = player(SELF, {1000, 1000}), other = player(8, {1000, 1000});
  self.petId = other.petId = 1;
  server.say(MessageType::MAP_USER_ADD, MapUserAdd{{self, other}});
  EXPECT_EQ(take(), "pet") << "the local player's pet is shown at once";
  frames(30);
  EXPECT_EQ(take(), "pet") << "the other pet is shown after its owner";
  auto pet = scene.scenePetList.selfPet();
  pet->setScenePos({1000, 1000});
  auto& owner = *scene.scenePlayerList.selfPlayer;
  for (int i = 1; i <= 3; ++i) owner.setScenePos({1200, 1000.f + static_cast<float>(i)});
  frames(30);
  EXPECT_EQ(pet->getPosition(), (Point{1000, 1000})) << "the pet checks the distance only at every fourth step of its owner";
  owner.setScenePos({1200, 1000});
  frames(60);
  EXPECT_EQ(pet->getPosition(), (Point{1200, 1000})) << "without map data, the pet cannot stop earlier";
  server.say(MessageType::MAP_PET_UPDATE, MapPetUpdate{SELF, 0});
  EXPECT_FALSE(scene.scenePetList.selfPet()) << "the pet was put away";
}

TEST_F(Lists, SelectTheNearestObjectOfTheAllowedKinds) {
  arrive({100, 100});
  server.say(MessageType::MAP_USER_ADD, MapUserAdd{{player(8, {300, 100})}});
  monster(1, {300, 100});
  monster(2, {700, 100});
  auto id = [](const Ref<SceneObjInfo>& info) { return info ? info->getObjId() : 0; };
  EXPECT_EQ(id(scene.getNearlySelectable({100, 100}, {.players = true, .monsters = true})), 8)
      << "at the same distance, the player comes before the monster";
  EXPECT_EQ(id(scene.getNearlyAttackableRoleInfo({100, 100})), 1);
  scene.sceneMonsterList.removeMonster(1);
  EXPECT_EQ(id(scene.getNearlyAttackableRoleInfo({100, 100})), 0) << "600 away is too far";
  EXPECT_EQ(id(scene.getNearlyAttackableRoleInfo({101, 100})), 2);
  scene.setCurrentSelectObjInfo(scene.scenePlayerList.selfPlayer);
  EXPECT_FALSE(scene.getCurrentSelectObjInfo()) << "the local player cannot be the target";
}

TEST_F(Lists, MarkNpcsWithTasks) {
  constexpr int ELDER = 5, TASK = 1;
  fill(*allTemplates::npcTemplateList, {{.templateId = ELDER, .picPath = "1", .mapId = MAP}});
  constexpr int DAY = 86400;
  models::systemDateInfo->syncSystemDate(DAY);
  TaskTemplateInfo task{.taskId = TASK, .canRepeat = true, .maxLv = 9, .minLv = 2, .acceptNpc = ELDER, .repeatDay = 1};
  task.taskMissions = {{.condition = TaskStaticInfo::C_KILLMONSTER, .data = {{1, 3}}, .finishNpc = ELDER}};
  fill(*allTemplates::taskTemplateList, {task});
  scene.sceneMapList.dispatch(sceneInfo_mapData, MAP);
  auto elder = scene.sceneNpcList.getNpc(ELDER);
  EXPECT_EQ(elder->getTaskState(), SceneNpcInfo::none);
  selfInfo().setLevel(1);
  selfInfo().setLevel(2);
  EXPECT_EQ(elder->getTaskState(), SceneNpcInfo::accept) << "the player has reached the task's level";
  auto tell = [&](const char* missing, bool submitted) {
    models::taskItemList->apply(TaskUpdate{{{.taskId = TASK, .submitted = submitted, .finishDate = DAY, .needCounts = missing}}});
    return elder->getTaskState();
  };
  EXPECT_EQ(tell("3", false), SceneNpcInfo::notDone);
  EXPECT_EQ(tell("0", false), SceneNpcInfo::submit);
  EXPECT_EQ(tell("", true), SceneNpcInfo::none);
  models::systemDateInfo->syncSystemDate(2 * DAY);
  bus().dispatch(global_systemHour);
  EXPECT_EQ(elder->getTaskState(), SceneNpcInfo::accept) << "on the next day, the task is offered again";
  fill(*allTemplates::npcTemplateList, {});
  fill(*allTemplates::taskTemplateList, {});
}

TEST_F(Lists, InviteTheTenNearestPlayers) {
  arrive();
  for (auto [others, invited] : {std::pair{2, 2}, {14, 10}}) {
    for (int id = 20; id < 20 + others; ++id) server.say(MessageType::MAP_USER_ADD, MapUserAdd{{player(id, {200, 200})}});
    bus().dispatch(quickIcon_teamInvite);
    EXPECT_EQ(server.count(MessageType::TEAM_INVITE), invited);
  }
  server.say(MessageType::MAP_USER_ADD, MapUserAdd{{player(99, {110, 100})}});
  bus().dispatch(quickIcon_teamInvite);
  EXPECT_EQ(server.heard<TeamInviteRequest>(MessageType::TEAM_INVITE)->nick, "p99") << "the nearest player is invited first";
}
