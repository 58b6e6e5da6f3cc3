/*
 * Sends the client messages about figures on the map and checks what they do to the scene's
 * records. The fixture puts the local player and player 8 with a pet on the map; a test then sends
 * messages through server and reads the records directly afterwards, since only walking needs
 * frames to pass. Events chosen with recordEvent and notices to the player end up in one text,
 * which takeRecorded returns and empties, so each check sees only what has happened since the
 * previous one.
 */
#include "core/events/player.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/system_date_info.h"
#include "data/static/hero/outfit_template.h"
#include "data/static/world/pk_mode_type.h"
#include "protocol/fight.h"
#include "tests/world/scene_world.h"

using namespace GlobalEventType;

// Messages about players on the map. `other` is player 8, who has a pet.
struct FigureMessages : SceneWorld {
  // A plain pointer to a record that the scene's list holds, so do not use it after scene.clear().
  ScenePlayerInfo* other;
  FigureMessages() {
    addSelf();
    auto entry = playerRecord(8, {200, 200});
    entry.petId = 1;
    server.send(MessageType::MAP_USER_ADD, {{entry}});
    other = scene.scenePlayerList.getPlayer(8).get();
  }
};

TEST_F(FigureMessages, RaiseEventsOnlyForWhatHasChanged) {
  recordEvent(*other, sceneInfo_marryUpdate, "married");
  recordEvent(*other, sceneInfo_jieyiUpdate, "sworn");
  // The hit points exceed the maximum on purpose: 500 of 400 must be stored as 400.
  PlayerStyleUpdate style{.userId = 8, .nick = "燕子", .speed = 100, .currentHP = 500, .maxHP = 400};
  server.send(MessageType::PLAYER_STYLE_UPDATE, style);
  EXPECT_EQ(takeRecorded(), "");
  EXPECT_EQ(other->getName(), "燕子");
  EXPECT_EQ(other->getCurrentHp(), 400);
  auto pet = scene.scenePetList.getPet(8);
  EXPECT_EQ(pet->speed, 5) << "the pet gets the speed of its owner";
  EXPECT_GE(std::abs(pet->getPosition().x - other->getPosition().x), 80) << "otherwise the names would overlap";
  style.married = true;
  style.partner = {9, "阿波"};
  // The second message is identical to the first and must not raise the event again.
  for (int i = 0; i < 2; ++i) server.send(MessageType::PLAYER_STYLE_UPDATE, style);
  EXPECT_EQ(takeRecorded(), "married");
}

TEST_F(FigureMessages, PutAPetBesideItsOwnerButNotIntoAWall) {
  loadMap({2, 3});
  // The pet stands 80 beside its owner at x = 200, so it could be at 120 or at 280, and only 280
  // is free. Ten players are added because a single one might get the right side by chance.
  for (int64_t id = 10; id < 20; ++id) {
    auto entry = playerRecord(id, {200, 200});
    entry.petId = 1;
    server.send(MessageType::MAP_USER_ADD, {{entry}});
    EXPECT_GE(scene.scenePetList.getPet(id)->getPosition().x, 280) << id;
  }
}

TEST_F(FigureMessages, DressAChild) {
  // Both rows have the id 5 and differ in their level. The message names no level, so the row
  // without one has to be used.
  const TableRows looks(*allTemplates::childOutLookTemplateList,
                        {{.id = 5, .offX = 3, .offY = 4, .picPath = "900"}, {.id = 5, .level = 1}});
  MapChildUpdate message{8, {.sex = 1, .outfit = 5}};
  server.send(MessageType::MAP_CHILD_UPDATE, message);
  auto child = scene.sceneChildList.getChild(8);
  ASSERT_TRUE(child);
  EXPECT_EQ(child->characterInfo->picture, "900");
  EXPECT_EQ(child->getOffset(), (Point{3, 4}));
  // Without an outfit the child must not keep the picture of the previous one.
  message.child.outfit = 0;
  server.send(MessageType::MAP_CHILD_UPDATE, message);
  EXPECT_NE(child->characterInfo->picture, "900");
}

TEST_F(FigureMessages, MoveOtherPlayersButNotTheLocalOne) {
  // Both players get the same path, but only the other one may follow it; the local player must
  // not be moved by this message.
  for (int64_t id : {int64_t{8}, int64_t{SELF}}) server.send(MessageType::PLAYER_MOVE, {id, 0, {{200, 200}, {240, 200}, {240, 240}}});
  EXPECT_FALSE(scene.scenePlayerList.selfPlayer->isWalking);
  EXPECT_TRUE(runUntil([&] { return !other->isWalking; }));
  EXPECT_EQ(other->getPosition(), (Point{240, 240}));
}

TEST_F(FigureMessages, ReviveTheLocalPlayer) {
  // Sets two states at once, and the single revival message below has to end both.
  server.send(MessageType::CHANGE_FIGHT_STATE, {SELF, SceneObjType::player, RoleState::dead | RoleState::fighting});
  auto& self = *scene.scenePlayerList.selfPlayer;
  EXPECT_FALSE(self.isCanMove());
  server.send(MessageType::PLAYER_RELIVE, {SELF, 700, 300, 60});
  EXPECT_TRUE(self.isCanMove());
  EXPECT_FALSE(self.stateInfo.getIsFight());
  EXPECT_EQ(self.getPosition(), (Point{700, 300}));
  EXPECT_EQ(self.getCurrentHp(), 60);
}

TEST_F(FigureMessages, UpdateTheLocalPlayersLevelAlsoBeforeTheHeroIsOnTheMap) {
  recordEvent(*other, sceneInfo_levelUp, "up");
  server.send(MessageType::UPDATE_PLAYER_LEVEL, {8, 130, 300, 200});
  EXPECT_EQ(takeRecorded(), "up");
  EXPECT_EQ(other->getLevel(), 130);
  // Takes the local player off the map. The level must still reach selfInfo, which exists apart
  // from the scene.
  scene.clear();
  server.send(MessageType::UPDATE_PLAYER_LEVEL, {SELF, 9, 300, 200});
  EXPECT_EQ(selfInfo().level, 9);
}

TEST_F(FigureMessages, ChangeTheFightModeAndStoreTheTime) {
  readTexts("PKmodeType.text1=now %s\n");
  // Sets the clock to a known time, so that the stored date of the change can be compared with it.
  models::systemDateInfo->syncSystemDate(1'700'000'000);
  for (int i = 0; i < 2; ++i) server.send(MessageType::PLAYER_PKMODE_CHANGE, {SELF, PKmodeType::CLUB});
  EXPECT_EQ(takeRecorded(), "now PK") << "the second message changes nothing";
  EXPECT_GE(selfInfo().pvpChangeDate, ServerTime{1'700'000'000});
  // For another player the mode is stored, but no notice appears.
  server.send(MessageType::PLAYER_PKMODE_CHANGE, {8, PKmodeType::CLUB});
  EXPECT_EQ(takeRecorded(), "");
  EXPECT_EQ(other->figureInfo->pvpMode, PKmodeType::CLUB);
}

TEST_F(FigureMessages, UpdateTheBuffStateOncePerMessage) {
  recordEvent(other->buffInfo, playerInfo_addBuff, "added", &BuffItemInfo::templateId);
  recordEvent(other->buffInfo, playerInfo_updateBuff, "updated");
  // The repeated 5 adds nothing, and 6 is added and removed again, which leaves one buff. The
  // update is reported once, after the whole list.
  server.send(MessageType::BUFF_UPDATE, {SceneObjType::player, 8, {{5, true}, {5, true}, {6, true}, {6, false}}});
  EXPECT_EQ(takeRecorded(), "added 5, added 6, updated");
  EXPECT_EQ(other->buffInfo.getBuffList().size(), 1u);
  server.send(MessageType::BUFF_UPDATE, {SceneObjType::monster, 8, {{5, true}}});
  EXPECT_EQ(takeRecorded(), "") << "there is no monster with this id";
}

TEST_F(FigureMessages, ChangeTheSideOfAPlayerButNotOfTheMonsterWithTheSameId) {
  // Player 8 and monster 8 share an id, so the kind in the message has to decide which of them
  // changes.
  addMonster(8, {300, 300});
  server.send(MessageType::WARSTATE_UPDATE, {8, SceneObjType::player, 2});
  EXPECT_EQ(other->warState, 2);
  EXPECT_NE(scene.sceneMonsterList.getMonster(8)->warState, 2) << "the monster keeps its side";
}
