#include "core/events/icons.h"
#include "core/events/player.h"
#include "core/events/scene.h"
#include "core/global_data.h"
#include "data/model/activities/activity_info.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/system_date_info.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "guide/install.h"
#include "guide/red_dots/bag_tally.h"
#include "guide/red_dots/player_info_tester.h"
#include "protocol/account.h"
#include "protocol/fight.h"
#include "protocol/items.h"
#include "tests/support/game_data.h"
#include "tests/support/screen_test.h"
#include "tests/support/server_end.h"
#include "ui/kit/controls/red_dot.h"

struct RedDotsTest : ScreenTest, Owner {
  static constexpr EventType<> CHANGED{1};
  ServerEnd server;
  EventDispatcher model;
  int runs = 0, value = 0;

  RedDotsTest() : ScreenTest({installGuide}) { loadTables(); }
  RedDotCheck& addCheck(int level = 0) {
    return playerInfoTester().add({.type = PopType::box, .level = level, .count = [this] { return ++runs, value; }});
  }
  static void enterAt(int level) {
    Login login{.userId = 7};
    login.self.detail.figure.career = 1;
    login.self.detail.figure.level = level;
    enterRole(login);
  }
  static void leave() {
    bus().dispatch(GlobalEventType::scene_reConnect);
    clearAllData();
  }
  static void hold(const GoodsRecord& goods, int justGained = 0) {
    models::goodsInfoList->updateGoods({{{.exists = true, .justGained = justGained, .goods = goods}}});
  }
  static GoodsTemplateInfo goodsRow(int id, int category, int first = 0, int second = 0) {
    GoodsTemplateInfo row;
    row.templateId = id;
    row.categoryId = category;
    // The window that offers the item shows its icon, so the icon must exist.
    row.iconPath = allTemplates::goodsTemplateList->getTemplateListByCategoryId(CategoryType::WEAPON).front()->iconPath;
    row.property = {first, second};
    return row;
  }
};

TEST_F(RedDotsTest, ACheckRunsOnceForManyEventsAndOnlyFromItsLevelOn) {
  auto button = make<Button>();
  addRedDot(*button, {PopType::box});
  addCheck(20).on(model, CHANGED);
  enterAt(19);
  value = 2;
  model.dispatch(CHANGED);
  app().frames(2);
  EXPECT_FALSE(button->at<Widget>("dot").enabled());
  selfInfo().setLevel(21);
  for (int i = 0; i < 5; ++i) model.dispatch(CHANGED);
  app().frames(2);
  EXPECT_EQ(runs, 1);
  EXPECT_TRUE(button->at<Widget>("dot").enabled());
  leave();
  EXPECT_FALSE(button->at<Widget>("dot").enabled());
}

TEST_F(RedDotsTest, ChecksOfTheBagWaitUntilItIsQuietAndAreSpreadOverFrames) {
  constexpr int CHECKS = 20;
  for (int i = 0; i < CHECKS; ++i) addCheck().at(Moment::bag);
  enterAt(10);
  for (int count : {1, 2, 3}) {
    hold({.templateId = 100001, .count = count, .position = 30});
    app().frames(count < 3 ? 100 : 119);
  }
  EXPECT_EQ(runs, 0);
  app().frames(1);
  EXPECT_GT(runs, 0);
  EXPECT_LT(runs, CHECKS);
  app().frames(200);
  EXPECT_EQ(runs, CHECKS);
}

TEST_F(RedDotsTest, RequestsAreSentAfterEachLoginAndStopAtTheLogOut) {
  int polls = 0;
  playerInfoTester().at(Moment::longTick, [&] { ++polls; }, 35);
  addCheck().at(Moment::bag);
  enterAt(35);
  app().frames(PlayerInfoTester::LONG_TICK);
  EXPECT_EQ(server.count(MessageType::GOODS_EXCHANGE_LIST), 1);
  EXPECT_EQ(polls, 1);
  leave();
  enterAt(35);
  hold({.templateId = 100001, .count = 1, .position = 30});
  app().frames(59);
  leave();
  app().frames(PlayerInfoTester::LONG_TICK);
  EXPECT_EQ(server.count(MessageType::GOODS_EXCHANGE_LIST), 0);
  EXPECT_EQ(polls, 1);
  EXPECT_EQ(runs, 0);
}

TEST_F(RedDotsTest, ARequestThatNeedsALevelIsSentWhenTheHeroReachesIt) {
  int requests = 0;
  playerInfoTester().at(Moment::longAfterLogin, [&] { ++requests; }, 35);
  enterAt(33);
  app().frames(PlayerInfoTester::LONG_AFTER_LOGIN);
  for (auto [level, asked] : {std::pair{34, 0}, {36, 1}, {37, 1}}) {
    selfInfo().setLevel(level);
    EXPECT_EQ(requests, asked) << level;
  }
}

TEST_F(RedDotsTest, ALevelUpLearnsASkillEvenIfThePreviousHeroHadThatLevel) {
  enterAt(5);
  EXPECT_EQ(server.count(MessageType::SKILL_LEARN), 0);
  leave();
  enterAt(4);
  selfInfo().setLevel(5);
  EXPECT_EQ(server.count(MessageType::SKILL_LEARN), 1);
}

TEST_F(RedDotsTest, ADailyChestHasARedDotUntilItIsClaimed) {
  enterAt(46);
  for (auto& [taken, open] : {std::pair{std::vector{20, 40}, 1}, {{20, 40, 60}, 0}}) {
    models::activityInfo->initAward({taken, 65});
    app().frames(2);
    EXPECT_EQ(redDots().count(PopType::activity), open);
    EXPECT_EQ(redDots().getShowCount(), open);
  }
}

TEST_F(RedDotsTest, ADismissedReminderReturnsForADifferentReason) {
  for (int* fact : {&value, &runs})
    playerInfoTester().add({.reminder = Reminder::petOrRider, .count = [fact] { return *fact; }}).on(model, CHANGED);
  auto after = [this](int pet, int mount) {
    value = pet, runs = mount;
    model.dispatch(CHANGED);
    app().frames(2);
    return redDots().getShowCount();
  };
  enterAt(45);
  EXPECT_EQ(after(1, 1), 0);
  selfInfo().setLevel(46);
  EXPECT_EQ(redDots().getShowCount(), 1);
  EXPECT_EQ(after(1, 0), 1);
  redDots().dismiss(Reminder::petOrRider);
  EXPECT_EQ(redDots().getShowCount(), 0);
  EXPECT_EQ(after(0, 1), 1);
  EXPECT_EQ(after(0, 0), 0);
}

TEST_F(RedDotsTest, TheTallyIgnoresExpiredItemsAndThoseForOtherStages) {
  fill(*allTemplates::goodsTemplateList, {goodsRow(1, 216, 1, 3), goodsRow(2, 216, 4, 6), goodsRow(3, 275), goodsRow(4, 298, 2)});
  models::systemDateInfo->syncSystemDate(1000);
  for (int id : {1, 2, 3, 4}) hold({.templateId = id, .count = 1 << id, .position = 30 + id});
  hold({.templateId = 1, .count = 100, .position = 40, .validDate = 500});
  EXPECT_EQ(BagTally::ofCategory(216), 2 + 4);
  EXPECT_EQ(BagTally::ofTemplate(1), 2);
  EXPECT_EQ(BagTally::stageUpItems(216, 3), 2 + 8);
  EXPECT_EQ(BagTally::stageUpItems(216, 4), 4 + 8);
  EXPECT_EQ(BagTally::skillBooks(1), 0);
  EXPECT_EQ(BagTally::skillBooks(2), 16);
}

TEST_F(RedDotsTest, EquipmentIsOfferedWhenItIsGainedOrItsLevelIsReached) {
  constexpr int RING = 170107, RING_OF_LEVEL_15 = 170207;
  enterAt(14);
  hold({.templateId = RING_OF_LEVEL_15, .count = 1, .position = 30});
  app().frames(PlayerInfoTester::BAG_QUIET);
  EXPECT_FALSE(scene().find("use_btn"));
  selfInfo().setLevel(15);
  app().frames(1);
  EXPECT_TRUE(scene().find("use_btn"));
  tap("use_btn");
  hold({.goodsId = 2, .templateId = RING, .count = 1, .position = 30}, 1);
  app().frames(PlayerInfoTester::BAG_QUIET);
  EXPECT_TRUE(scene().find("use_btn"));
}

TEST_F(RedDotsTest, CompanionEquipmentIsOfferedWhenTheCompanionHasReachedItsStage) {
  constexpr int MOUNT = 2;
  fill(*allTemplates::goodsTemplateList, {goodsRow(1, CategoryType::FIVE_EQUIP, 1, MOUNT)});
  enterAt(10);
  for (int stage : {2, 3}) {
    selfInfo().companionStages[MOUNT] = stage;
    hold({.templateId = 1, .count = 1, .position = 31, .stage = 3});
    app().frames(PlayerInfoTester::BAG_QUIET);
    EXPECT_EQ(scene().find("use_btn") != nullptr, stage == 3);
  }
}

TEST_F(RedDotsTest, UsableItemsAreOfferedUnlessTheyArePotionsOrWereDeclined) {
  fill(*allTemplates::goodsTemplateList, {goodsRow(CategoryType::HP_DRUG_IDS[0], CategoryType::REDINSTANT),
                                          goodsRow(1, CategoryType::expType), goodsRow(2, CategoryType::expType)});
  enterAt(10);
  for (int id : {CategoryType::HP_DRUG_IDS[0], 1}) {
    globalData.isCheckCanUseItem = true;
    hold({.templateId = id, .count = 1, .position = 31});
    app().frames(PlayerInfoTester::BAG_QUIET);
    EXPECT_EQ(scene().find("use_btn") != nullptr, id == 1);
  }
  tap("close_btn");
  for (bool won : {false, true}) {  // a declined item is offered again only if the player gains it once more
    hold({.templateId = 1, .count = 2 + won, .position = 31}, won);
    app().frames(PlayerInfoTester::BAG_QUIET);
    EXPECT_EQ(scene().find("use_btn") != nullptr, won);
  }
  tap("close_btn");
  globalData.isCheckCanUseItem = true;
  hold({.goodsId = 9, .templateId = 2, .count = 1, .position = 32});
  app().frames(PlayerInfoTester::BAG_QUIET);
  EXPECT_TRUE(scene().find("use_btn")) << "another item is still offered";
}
