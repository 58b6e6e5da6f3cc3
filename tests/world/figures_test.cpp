/*
 * Checks how figures on the screen follow the records of players, monsters, pets, carts and NPCs.
 * A test changes a record, directly or by a message through the map's server, lets some frames run
 * and then looks at the figure that the scene module keeps for it. The helpers read a figure from
 * outside: the names of its pictures, the texts of its labels and their colours. Frames matter
 * because pictures load, bars move and figures fade over several of them, so a check made too
 * early sees the old state.
 */
#include "core/events/global.h"
#include "data/model/game_setting.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/companion_template.h"
#include "data/static/copies/copy_id.h"
#include "data/static/world/monster_template.h"
#include "engine/scene/label.h"
#include "tests/support/screen_test.h"
#include "tests/support/test_map.h"
#include "world/install.h"
#include "world/scene/scene_module.h"

struct FiguresTest : ScreenTest {
  static constexpr int HARE = 2001, WOLF = 2002, HERB = 1001;
  TestMap map;

  // The comma expression loads the tables before the map is constructed with 1, because the map is
  // a member and exists before the constructor's body runs.
  FiguresTest() : ScreenTest({installWorld}), map((loadTables(), 1)) {}

  // The record must already have a figure; one that has just been added may need some frames
  // first.
  BaseSceneObj& view(const SceneObjInfo* info) {
    auto* found = globalManager.sceneModule->figures.find(*info);
    EXPECT_TRUE(found);
    return *found;
  }
  Ref<ScenePlayerInfo> addPlayer(const MapUserAdd::Player& entry) {  // and waits until the player is shown
    map.addPlayer(entry);
    auto player = map.scene.scenePlayerList.getPlayer(entry.userId);
    EXPECT_TRUE(app().runUntil([&] { return !player->inWaiting; }));
    return player;
  }
  // Adds the wolf as monster 1 and waits until its figure also has a picture. Until then action()
  // is empty and the animation checks would have nothing to compare.
  SceneAttackableRole& addWolf(MapPoint place, MonsterPath path = {}) {
    map.addMonster(1, WOLF, place, std::move(path));
    if (wolfInfo()->getDir() == 0) wolfInfo()->updateDir(DirectType::rightBottom);  // otherwise the direction is random
    EXPECT_TRUE(app().runUntil([&] {
      auto* wolf = globalManager.sceneModule->figures.find(*wolfInfo());
      return wolf && !action(*wolf).empty();
    }));
    return dynamic_cast<SceneAttackableRole&>(view(wolfInfo().get()));
  }
  Ref<SceneMonsterInfo> wolfInfo() { return map.scene.sceneMonsterList.getMonster(1); }

  // Reads the top layer. The search starts at index 2 to skip the first underscore: in
  // "8_2002_6_203" it finds the one after 2002 and returns "6_203". Without a picture, find
  // returns npos, adding 1 gives 0, and the result is empty.
  static std::string action(const BaseSceneObj& role) {  // such as "2_203": the numbers of the animation and the picture
    auto& layers = role.getCharacter()->children();
    auto picture = layers.empty() ? "" : dynamic_cast<Sprite&>(*layers.back()).picture();
    return picture.substr(picture.find('_', 2) + 1, 5);
  }
  // Goes through the tree depth first and ends each text with "|", so that a check also shows
  // where one label stops and the next begins.
  static std::string words(const Node& node) {  // all texts above the head, from bottom to top
    std::string all;
    if (auto* label = dynamic_cast<const Label*>(&node)) all = label->text() + "|";
    for (auto& child : node.children()) all += words(*child);
    return all;
  }
  // Returns the tint of the first label with exactly this text, or nothing if there is none.
  static std::optional<Colour> colourOf(const Node& node, std::string_view word) {
    if (auto* label = dynamic_cast<const Label*>(&node); label && label->text() == word) return label->tint();
    for (auto& child : node.children())
      if (auto colour = colourOf(*child, word)) return colour;
    return {};
  }
};

TEST_F(FiguresTest, PlaysTheWalkAnimationWhileItsRecordWalks) {
  auto& role = addWolf({900, 700}, {{{900, 700}, {1000, 700}}});
  EXPECT_EQ(action(role).substr(0, 3), "2_2");
  EXPECT_GT(role.position().x, 900);
  // The map counts y from the top and the screen from the bottom, hence the subtraction.
  EXPECT_EQ(role.position().y, app().windowSize().h - 700);
  wolfInfo()->walkStop();
  app().runFrames(1);
  EXPECT_EQ(action(role).substr(0, 3), "6_2");
  wolfInfo()->setPath({wolfInfo()->getPosition(), {900, 600}});
  app().runFrames(1);
  EXPECT_EQ(action(role), "2_400");  // turns and walks in the same frame; picture 400 shows the wolf from behind
  EXPECT_TRUE(app().runUntil([&] { return action(role).substr(0, 3) == "6_4"; }));
  EXPECT_EQ(wolfInfo()->getPosition(), (Point{900, 600}));
}

TEST_F(FiguresTest, PlaysAnAttackToTheEndUnlessItWalksOrDies) {
  auto& role = addWolf({900, 700});
  auto strike = [&] {
    role.playAttack();
    app().runFrames(3);
    return action(role).substr(0, 3);
  };
  EXPECT_EQ(strike(), "3_2");
  // A change of state in the middle of an attack must not cut it short: it still plays after 18
  // frames and is over after 28.
  wolfInfo()->stateInfo.setServerState(RoleState::fighting);
  app().runFrames(15);
  EXPECT_EQ(action(role).substr(0, 3), "3_2");
  app().runFrames(10);
  EXPECT_EQ(action(role).substr(0, 3), "6_2");
  strike();
  // Walking, unlike the fight state, breaks off the attack in the next frame.
  wolfInfo()->setPath({wolfInfo()->getPosition(), {960, 760}});
  app().runFrames(1);
  EXPECT_EQ(action(role).substr(0, 3), "2_2");
  wolfInfo()->stateInfo.setServerState(RoleState::dead);
  app().runFrames(1);
  EXPECT_EQ(action(role).substr(0, 3), "5_2");
}

TEST_F(FiguresTest, TheHealthBarMovesSmoothly) {
  auto& role = addWolf({900, 700});  // 70 of 100 hit points
  LoadingBar* bar = nullptr;
  // A std::function, because a lambda held by auto cannot call itself by name.
  std::function<void(const Node&)> look = [&](const Node& node) {
    for (auto& child : node.children())
      if (auto* found = dynamic_cast<LoadingBar*>(child.get())) bar = found;
      else look(*child);
  };
  look(role);
  ASSERT_TRUE(bar);
  EXPECT_EQ(bar->percent(), 70);
  // The bar's parent is what gets hidden, so the bar itself says nothing about visibility.
  EXPECT_FALSE(bar->parent()->visible());
  wolfInfo()->stateInfo.setServerState(RoleState::fighting);
  EXPECT_TRUE(bar->parent()->visible());
  wolfInfo()->setCurrentHp(20);
  app().runFrames(1);
  // One frame takes the bar from 70 to about 60 instead of straight to 20.
  EXPECT_NEAR(bar->percent(), 60, 1);
  app().runFrames(40);
  EXPECT_EQ(bar->percent(), 20);
  // With a total of 0 there is no ratio to compute, and the bar has to end at 0.
  wolfInfo()->setTotalHp(0);
  app().runFrames(40);
  EXPECT_EQ(bar->percent(), 0);
}

TEST_F(FiguresTest, ADeadMonsterFadesOutAndCannotBeSelected) {
  addWolf({900, 700});
  // Holds the figure itself, so that it can still be asked after it has left the screen.
  Ref<BaseSceneObj> role = view(wolfInfo().get());
  map.scene.setCurrentSelectObjInfo(wolfInfo());
  wolfInfo()->setCurrentHp(0);
  EXPECT_FALSE(map.scene.getCurrentSelectObjInfo());
  map.scene.setCurrentSelectObjInfo(role->getObjInfo());  // a tap on the dead monster
  // After 62 frames the figure is still on the screen, 20 frames later it is disposed of. The
  // selection made on the dead monster must be gone well before that.
  app().runFrames(62);
  EXPECT_TRUE(role->parent());
  EXPECT_FALSE(map.scene.getCurrentSelectObjInfo());
  app().runFrames(20);
  EXPECT_TRUE(role->isDisposed());
}

TEST_F(FiguresTest, APlayerWhoHasLeftCannotBeTouchedWhileFadingOut) {
  auto player = addPlayer(TestMap::playerRecord(9, "过客", 5, {1320, 760}));
  auto touched = [] { return globalManager.sceneModule->mapController.getSoController().getSelectObj({1320, 720}); };
  ASSERT_TRUE(touched());
  map.server.send(MessageType::MAP_USER_REMOVE, {{9}});
  // No frame runs after the removal, so the player must become untouchable at once and not only
  // when the fading ends.
  EXPECT_FALSE(touched());
  map.scene.setCurrentSelectObjInfo(player);
  EXPECT_FALSE(map.scene.getCurrentSelectObjInfo());
}

TEST_F(FiguresTest, ShowsItsNamesAboveTheHead) {
  selfInfo().serverId = 3;
  struct Case {
    int server;
    int64_t guild;
    int oath;
    const char* partner;
    const char* words;
  };
  int id = 20;
  for (auto& [server, guild, oath, partner, expected] :
       std::initializer_list<Case>{{3, 0, 0, "", "阿九|"},
                                   {5, 0, 0, "", "[5]阿九|"},
                                   {3, 9, 0, "", "阿九|帮派：青云_帮主|"},
                                   {3, 9, 2, "小莲", "阿九|帮派：青云_帮主|结义：桃园_二哥|小莲的伴侣|"}}) {
    // A new id per case gives a new figure, so no label is left over from the case before.
    auto entry = TestMap::playerRecord(++id, "阿九", 1, TestMap::PLACE);
    entry.figure.serverId = server;
    entry.figure.guildId = guild;
    entry.figure.guildName = "青云";
    entry.figure.guildJob = GuildJob::leader;
    entry.sworn = oath > 0;
    entry.oath = {oath, "桃园"};
    // Tests the first character, so an empty partner name means not married.
    entry.married = *partner;
    entry.partner = {8, partner};
    EXPECT_EQ(words(view(addPlayer(entry).get())), expected);
  }
  auto& role = addWolf({900, 700});
  map.scene.setCurrentSelectObjInfo({});
  // A monster's name appears only while it is selected or while the setting below is on.
  EXPECT_EQ(words(role), "");
  map.scene.setCurrentSelectObjInfo(wolfInfo());
  EXPECT_EQ(words(role), "灰狼|");
  map.scene.setCurrentSelectObjInfo({});
  models::gameSetting->setValue("showMonsterTitle", true);
  EXPECT_EQ(words(role), "灰狼|");
}

TEST_F(FiguresTest, IsVisibleOnlyWhileTheRulesAllowIt) {
  auto& other = view(addPlayer(TestMap::playerRecord(8, "阿九", 1, {1100, 700})).get());
  EXPECT_TRUE(other.getFigureVisible());
  map.scene.playArenaMovie = true;
  // Two separate rules are at work: the movie hides the local player, and this check hides player
  // 8.
  map.scene.rules.checkPlayerShow = [](auto& player) { return player.getObjId() != 8; };
  app().runFrames(5);
  EXPECT_FALSE(other.getFigureVisible());
  EXPECT_FALSE(other.parent());
  EXPECT_FALSE(view(map.scene.scenePlayerList.selfPlayer.get()).getFigureVisible());
  map.scene.playArenaMovie = false;
  app().runFrames(5);
  EXPECT_TRUE(view(map.scene.scenePlayerList.selfPlayer.get()).getFigureVisible());
}

TEST_F(FiguresTest, LooksLikeARiderOrAMonster) {
  auto entry = TestMap::playerRecord(8, "阿九", 1, TestMap::PLACE);
  entry.figure.look.styles.push_back({CharacterInfo::rider, 1});
  map.addPlayer(entry);
  auto info = map.scene.scenePlayerList.getPlayer(8);
  auto& look = *info->figureInfo->characterInfo;
  // Fixes the direction, since the expected pictures depend on it.
  info->updateDir(DirectType::rightBottom);
  runSeconds(1);
  auto& player = view(info.get());
  struct Case {
    bool mounted;
    int monster;
    const char* picture;
    float height;
  };
  // The third row is still mounted but changed into a wolf, and the wolf wins: its picture is
  // shown at a height of 40, not 75. The last row returns to the start to show that nothing is
  // left behind.
  for (auto& [mounted, monster, picture, height] : std::initializer_list<Case>{
           {false, 0, "1_110800_6_2", 40}, {true, 0, "1_110800_8_2", 75}, {true, WOLF, "8_2002_6_2", 40}, {false, 0, "1_110800_6_2", 40}}) {
    look.isHorse = mounted;
    look.forceChange(monster);
    app().runFrames(30);
    std::string shown;
    // Collects the pictures of all layers, because the expected one may be in any of them.
    for (auto& layer : player.getCharacter()->children()) shown += dynamic_cast<Sprite&>(*layer).picture() + " ";
    EXPECT_NE(shown.find(picture), shown.npos) << shown;
    EXPECT_EQ(player.getCharacter()->position().y, height) << picture;
  }
}

TEST_F(FiguresTest, LeavesFootprintsUnlessItIsTransformed) {
  auto entry = TestMap::playerRecord(8, "阿九", 1, TestMap::PLACE);
  entry.figure.look.styles.push_back({CharacterInfo::foot, 1});
  map.addPlayer(entry);
  runSeconds(1);
  auto info = map.scene.scenePlayerList.getPlayer(8);
  auto& ground = layers().seContainer->children();
  EXPECT_TRUE(ground.empty());
  info->setPath({info->getPosition(), {900, 700}});
  app().runFrames(34);
  EXPECT_EQ(ground.size(), 3u);
  info->figureInfo->characterInfo->forceChange(WOLF);
  runSeconds(1);
  // Confirms that the footprints are missing because of the change and not because the player has
  // stopped.
  EXPECT_TRUE(info->isWalking);
  EXPECT_TRUE(ground.empty());
}

TEST_F(FiguresTest, TheProgressBarOfAnotherPlayerDoesNotEndTheLocalPlayersGathering) {
  // The rival's bar must not raise the event that the local player's gathering listens for.
  // Raising it at any time during this test is a failure.
  struct Listener : Owner {
    void onProgressEnd() { ADD_FAILURE() << "this event would end the local player's gathering"; }
  } listener;
  bus().addEventListener(GlobalEventType::progress_complete, &Listener::onProgressEnd, &listener);
  globalData.currentCopyId = CopyId::TANBAO;
  auto rival = addPlayer(TestMap::playerRecord(8, "阿九", 1, TestMap::PLACE));
  auto digs = [&] { return view(rival.get()).find("collectBar") != nullptr; };
  // The -1 stops the digging, which removes the bar early. The second start then runs until the
  // bar ends by itself, so both endings are covered.
  for (int templateId : {HERB, -1, HERB}) {
    rival->setCollectTemplateId(templateId);
    app().runFrames(1);
    EXPECT_EQ(digs(), templateId == HERB);
  }
  EXPECT_TRUE(app().runUntil([&] { return !digs(); }));
}

TEST_F(FiguresTest, OnlyAMonsterOfThePlayersOwnSideTakesNoTouch) {
  auto& monster = addWolf({900, 700});
  // Side 0 means no side. Two figures without a side can therefore touch each other, while two on
  // side 1 cannot.
  for (auto [own, its] : {std::pair{0, 0}, {0, 1}, {1, 2}, {1, 1}}) {
    map.scene.scenePlayerList.selfPlayer->warState = own;
    wolfInfo()->warState = its;
    EXPECT_EQ(monster.responseMouse(), own == 0 || own != its) << own << " " << its;
  }
}

TEST_F(FiguresTest, ANameIsRedWhileThePlayerIsOnAnotherSide) {
  globalData.currentCopyId = CopyId::SKYDREAMLAND;
  auto other = addPlayer(TestMap::playerRecord(8, "阿九", 1, TestMap::PLACE));
  auto colour = [&] { return colourOf(view(other.get()), "阿九"); };
  auto friendly = colour();
  // The message also sets the name, and colourOf finds the label by its text, so the update has to
  // repeat the name.
  auto update = [&](int64_t id, int side) {
    map.server.send(MessageType::PLAYER_STYLE_UPDATE, {.userId = id, .nick = id == 8 ? "阿九" : "少侠", .warState = side});
  };
  update(8, 2);
  EXPECT_NE(colour(), friendly);
  // The colour depends on both sides, so a change of the local player's side must repaint the
  // other one's name.
  update(TestMap::SELF, 2);
  EXPECT_EQ(colour(), friendly);
}

TEST_F(FiguresTest, PetsAreVisibleIfTheirOwnersAreAndTheSettingAllowsIt) {
  auto entry = TestMap::playerRecord(8, "阿九", 1, TestMap::PLACE);
  entry.petId = 1;
  addPlayer(entry);
  auto pet = map.scene.scenePetList.getPet(8);
  auto shown = [&] {
    app().runFrames(5);
    return view(pet.get()).getFigureVisible();
  };
  EXPECT_TRUE(shown());
  models::gameSetting->setValue("showOtherPet", false);
  EXPECT_FALSE(shown());
  models::gameSetting->setValue("showOtherPet", true);
  EXPECT_TRUE(shown());
  map.scene.rules.checkPlayerShow = [](auto& player) { return player.getObjId() != 8; };
  EXPECT_FALSE(shown());
}

TEST_F(FiguresTest, AFightingPetHasAFullHealthBar) {
  auto entry = TestMap::playerRecord(8, "阿九", 1, TestMap::PLACE);
  entry.petId = 1;
  addPlayer(entry);
  auto pet = map.scene.scenePetList.getPet(8);
  pet->stateInfo.setServerState(RoleState::fighting);
  // The bar moves gradually, so it gets time to reach its value.
  app().runFrames(30);
  EXPECT_EQ(view(pet.get()).at<LoadingBar>("lifeBar").percent(), 100);
}

TEST_F(FiguresTest, ACartFollowsItsOwnerUntilTheMapIsLeft) {
  auto owner = map.scene.scenePlayerList.selfPlayer;
  MonsterTemplateInfo row;
  row.name = "镖车";
  // Borrows the picture of a pet, so that the cart has something to show.
  row.picPath = allTemplates::petTemplateList->getFigure(1)->picPath;
  auto cart = make<SceneCarInfo>(*owner, row);
  map.scene.sceneCarList.addCar(cart);
  EXPECT_EQ(words(view(cart.get())), "镖车|");
  EXPECT_FALSE(view(cart.get()).responseMouse());
  owner->setPath({owner->getPosition(), {1900, 920}});
  app().runUntil([&] { return !owner->isWalking; });
  EXPECT_LT(distance(cart->getPosition(), {1900, 920}), 200);
  // Entering a map must remove the cart, which is found under its owner's id.
  map.server.send(MessageType::MAP_ENTER, {1001, 900, 700});
  EXPECT_FALSE(map.scene.sceneCarList.getCar(TestMap::SELF));
}

TEST_F(FiguresTest, NpcsAppearBeforeTheyComeIntoView) {
  runSeconds(1);
  auto woman = map.scene.sceneNpcList.getNpc(100302);
  // At 600 the woman is outside the window and yet visible. The 1000 in between hides her first,
  // so the last step shows that she appears again.
  for (auto [away, seen] : {std::pair{300.f, true}, {1000.f, false}, {600.f, true}}) {  // the window shows 480 pixels to each side
    map.scene.scenePlayerList.selfPlayer->setScenePos(woman->getPosition() - Point{away, 0});
    app().runFrames(10);
    EXPECT_EQ(view(woman.get()).getFigureVisible(), seen) << away;
  }
}

// Look at this picture after any change to figures.
TEST(FiguresPicture, InAField) {
  checkScreenPicture("field", {installWorld}, [] {
    loadTables();
    TestMap map;
    const char* names[] = {"云雀", "青衫客", "柳如烟", "石破天", "小桃红", "莫问归期", "燕南飞", "阿九"};
    // Spreads the players without random numbers. The remainder keeps y between 640 and 899: for i
    // = 5, 265 % 260 = 5 gives 645.
    for (int i = 0; i < 8; ++i) map.addPlayer(10 + i, names[i], i % 6 + 1, {900 + i * 83, 640 + i * 53 % 260});
    // Every second monster fights, starting with the first, so the picture has figures in both
    // states.
    for (int i = 0; i < 12; ++i)
      map.addMonster(1 + i, 2001 + i % 5, {840 + i * 71, 560 + i * 97 % 400}, {}, i % 2 ? RoleState::common : RoleState::fighting);
    runSeconds(4);
    // Selects the monster with i = 7, which is not fighting, so that its name is shown as well.
    map.scene.setCurrentSelectObjInfo(map.scene.sceneMonsterList.getMonster(8));
  });
}
