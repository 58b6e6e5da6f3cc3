/*
 * Checks when red dots, reminders and offers to use an item appear as the hero logs in, levels up
 * and gains goods. The tests play the server's part themselves: they enter the role, put records
 * into the shared models and dispatch events. Checks registered with playerInfoTester() run later,
 * from the frame loop, so a test has to run frames before it looks at a counter or a dot. Rows
 * that a test needs are put into the goods table after the fixture has loaded it and before the
 * bag refers to them.
 */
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
#include "tests/support/fake_server.h"
#include "tests/support/game_data.h"
#include "tests/support/items.h"
#include "tests/support/screen_test.h"
#include "ui/kit/controls/red_dot.h"
#include "ui/rules/goods_info_tester.h"

struct RedDotsTest : ScreenTest, Owner {
  static constexpr EventType<> CHANGED{1};
  FakeServer server;
  EventDispatcher model;
  // runs grows with each call of a check made by addCheck, and value is the count which that check
  // reports. otherValue feeds the second check of the reminder test.
  int runs = 0, value = 0, otherValue = 0;

  RedDotsTest() : ScreenTest({installGuide}) { loadTables(); }
  // The check reads value when it runs, not when it is registered, so a test may change the value
  // afterwards. The returned reference lets the caller add what triggers the check: an event with
  // on() or a moment with at().
  RedDotCheck& addCheck(int level = 0) {
    return playerInfoTester().add({.type = PopType::box, .level = level, .count = [this] {
                                     ++runs;
                                     return value;
                                   }});
  }
  static void logInAt(int level) {
    Login login{.userId = 7};
    login.self.detail.figure.career = Career{1};
    login.self.detail.figure.level = level;
    enterRole(login);
  }
  static void logOut() {
    // The event goes out while the old hero's data is still there; the models are cleared only
    // after that.
    bus().dispatch(GlobalEventType::scene_reConnect);
    clearAllData();
  }
  // Gives the model an update with one record, without a message from the fake server. justGained
  // separates goods that the player has just received from a mere change of the bag, and some
  // offers depend on it.
  static void putGoods(const GoodsRecord& goods, bool justGained = false) {
    models::goodsInfoList->updateGoods({{{.exists = true, .justGained = justGained, .goods = goods}}});
  }
  // What the two properties mean depends on the category: for the mount items below they are the
  // first and last stage, for companion equipment the second one matches the index of the
  // companion.
  static GoodsTemplateInfo goodsRow(int id, CategoryType::Category category, int first = 0, int second = 0) {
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
  logInAt(19);
  value = 2;
  model.dispatch(CHANGED);
  app().runFrames(2);
  EXPECT_FALSE(button->at<Widget>("dot").enabled());
  selfInfo().setLevel(21);
  for (int i = 0; i < 5; ++i) model.dispatch(CHANGED);
  app().runFrames(2);
  // The single run covers the whole test: the event at level 19 did not start the check, and the
  // five events at level 21 were merged into one run.
  EXPECT_EQ(runs, 1);
  EXPECT_TRUE(button->at<Widget>("dot").enabled());
  logOut();
  EXPECT_FALSE(button->at<Widget>("dot").enabled());
}

TEST_F(RedDotsTest, ChecksOfTheBagWaitUntilItIsQuietAndAreSpreadOverFrames) {
  constexpr int CHECKS = 20;
  for (int i = 0; i < CHECKS; ++i) addCheck().at(Moment::bag);
  logInAt(10);
  // The bag changes every 100 frames and each change has to restart the wait. A wait counted from
  // the first change would be over before the last frame of the quiet time, and runs would no
  // longer be 0 there.
  for (int count : {1, 2, 3}) {
    app().runFrames(100);
    putGoods({.templateId = POTION, .count = count, .position = 30});
  }
  app().runFrames(PlayerInfoTester::BAG_QUIET_FRAMES - 1);
  EXPECT_EQ(runs, 0);
  app().runFrames(1);
  EXPECT_GT(runs, 0);
  // The first frame after the wait runs some of the 20 checks but not all of them, which shows
  // that the work is spread out.
  EXPECT_LT(runs, CHECKS);
  app().runFrames(200);
  EXPECT_EQ(runs, CHECKS) << "each check runs once";
}

TEST_F(RedDotsTest, RequestsAreSentAfterEachLoginAndStopAtTheLogOut) {
  int polls = 0;
  playerInfoTester().at(Moment::everyHalfMinute, [&] { ++polls; }, 35);
  addCheck().at(Moment::bag);
  logInAt(35);
  app().runFrames(PlayerInfoTester::HALF_MINUTE_FRAMES);
  // Taking the count also resets it, so the 0 expected further down covers only what was sent
  // after this line.
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_EXCHANGE_LIST), 1);
  EXPECT_EQ(polls, 1);
  logOut();
  logInAt(35);
  // This change starts the wait for a quiet bag, and 59 frames are too few to end it. The log out
  // must drop the waiting check as well as the timers, so neither runs nor polls may grow in the
  // frames that follow.
  putGoods({.templateId = POTION, .count = 1, .position = 30});
  app().runFrames(59);
  logOut();
  app().runFrames(PlayerInfoTester::HALF_MINUTE_FRAMES);
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_EXCHANGE_LIST), 0);
  EXPECT_EQ(polls, 1);
  EXPECT_EQ(runs, 0);
}

TEST_F(RedDotsTest, ARequestThatNeedsALevelIsSentWhenTheHeroReachesIt) {
  int requests = 0;
  playerInfoTester().at(Moment::longAfterLogin, [&] { ++requests; }, 35);
  logInAt(33);
  app().runFrames(PlayerInfoTester::LONG_AFTER_LOGIN_FRAMES);
  // The moment passes at level 33, so the request is left waiting for level 35. Level 34 is still
  // too low, 36 skips past 35 and must send it all the same, and 37 must not send it twice. No
  // frame runs in between, so the request leaves within setLevel.
  for (auto [level, expectedCount] : {std::pair{34, 0}, {36, 1}, {37, 1}}) {
    selfInfo().setLevel(level);
    EXPECT_EQ(requests, expectedCount) << level;
  }
}

TEST_F(RedDotsTest, ALevelUpLearnsASkillEvenIfThePreviousHeroHadThatLevel) {
  logInAt(5);
  EXPECT_EQ(server.takeRequestCount(MessageType::SKILL_LEARN), 0);
  logOut();
  // The second hero rises from 4 to 5. If the 5 of the first hero were still remembered, this
  // would not look like a new level and no skill would be learned.
  logInAt(4);
  selfInfo().setLevel(5);
  EXPECT_EQ(server.takeRequestCount(MessageType::SKILL_LEARN), 1);
}

TEST_F(RedDotsTest, ADailyChestHasARedDotUntilItIsClaimed) {
  logInAt(46);
  // 65 is enough for the chest at 60. While 60 is missing from the taken list one chest counts as
  // open; once it is listed, the count falls to 0.
  for (auto& [taken, open] : {std::pair{std::vector{20, 40}, 1}, {{20, 40, 60}, 0}}) {
    models::activityInfo->initAward({taken, 65});
    app().runFrames(2);
    EXPECT_EQ(redDots().count(PopType::activity), open);
    EXPECT_EQ(redDots().getShowCount(), open);
  }
}

TEST_F(RedDotsTest, ADismissedReminderReturnsForADifferentReason) {
  // Both checks share one reminder but read different counters. The pointer is captured by value
  // because the loop variable is gone by the time a check runs.
  for (int* count : {&value, &otherValue})
    playerInfoTester().add({.reminder = Reminder::petOrMount, .count = [count] { return *count; }}).on(model, CHANGED);
  auto remindersAfter = [this](int petCount, int mountCount) {
    value = petCount;
    otherValue = mountCount;
    model.dispatch(CHANGED);
    app().runFrames(2);
    return redDots().getShowCount();
  };
  logInAt(45);
  EXPECT_EQ(remindersAfter(1, 1), 0);
  selfInfo().setLevel(46);
  // Both counts are 1, yet they show as one reminder, because the two checks share it. It appears
  // at level 46 without another event or frame.
  EXPECT_EQ(redDots().getShowCount(), 1);
  EXPECT_EQ(remindersAfter(1, 0), 1);
  redDots().dismiss(Reminder::petOrMount);
  EXPECT_EQ(redDots().getShowCount(), 0);
  // The reminder was dismissed while only the first check had something to report. Now only the
  // second one has, which is a new reason, so the reminder comes back.
  EXPECT_EQ(remindersAfter(0, 1), 1);
  EXPECT_EQ(remindersAfter(0, 0), 0);
}

TEST_F(RedDotsTest, TheTallyIgnoresExpiredItemsAndThoseForOtherStages) {
  constexpr CategoryType::Category MOUNT_ITEM{216}, ANY_ITEM{275}, BOOK{298};
  fill(*allTemplates::goodsTemplateList,
       {goodsRow(1, MOUNT_ITEM, 1, 3), goodsRow(2, MOUNT_ITEM, 4, 6), goodsRow(3, ANY_ITEM), goodsRow(4, BOOK, 2)});
  models::systemDateInfo->syncSystemDate(1000);
  // Item n is put in with a count of 1 << n, so the counts are 2, 4, 8 and 16 and each sum below
  // tells exactly which items were included.
  for (int id : {1, 2, 3, 4}) putGoods({.templateId = id, .count = 1 << id, .position = 30 + id});
  // Its date of 500 lies before the system date of 1000, so the item has expired. If it were
  // counted, its 100 would show up in the sums for template 1.
  putGoods({.templateId = 1, .count = 100, .position = 40, .validDate = ServerTime{500}});
  EXPECT_EQ(BagTally::ofCategory(MOUNT_ITEM), 2 + 4);
  EXPECT_EQ(BagTally::ofTemplate(1), 2);
  // Item 1 serves stages 1 to 3 and item 2 stages 4 to 6, so stage 3 counts 2 and stage 4 counts
  // 4. The 8 of item 3 are added for both stages.
  EXPECT_EQ(BagTally::stageUpItems(MOUNT_ITEM, 3), 2 + 8);
  EXPECT_EQ(BagTally::stageUpItems(MOUNT_ITEM, 4), 4 + 8);
  EXPECT_EQ(BagTally::skillBooks(1), 0);
  EXPECT_EQ(BagTally::skillBooks(2), 16);
}

TEST_F(RedDotsTest, EquipmentIsOfferedWhenItIsGainedOrItsLevelIsReached) {
  logInAt(14);
  putGoods({.templateId = LEVEL_15_RING, .count = 1, .position = 30});
  app().runFrames(PlayerInfoTester::BAG_QUIET_FRAMES);
  EXPECT_FALSE(has("use_btn"));
  selfInfo().setLevel(15);
  // One frame is enough here: reaching the level brings the offer without a change of the bag and
  // without the quiet time.
  app().runFrames(1);
  EXPECT_TRUE(has("use_btn"));
  tap("use_btn");
  // The hero is already past level 5, so no level is reached this time and the offer has to come
  // from the gain itself.
  putGoods({.goodsId = 2, .templateId = LEVEL_5_RING, .count = 1, .position = 30}, true);
  app().runFrames(PlayerInfoTester::BAG_QUIET_FRAMES);
  EXPECT_TRUE(has("use_btn"));
}

TEST_F(RedDotsTest, CompanionEquipmentIsOfferedWhenTheCompanionHasReachedItsStage) {
  constexpr int MOUNT = 2;
  fill(*allTemplates::goodsTemplateList, {goodsRow(1, CategoryType::FIVE_EQUIP, 1, MOUNT)});
  logInAt(10);
  for (int stage : {2, 3}) {
    // The stage is set before the goods arrive, because the bag check that follows compares it
    // with the stage 3 of the item: 2 is refused, 3 is offered.
    selfInfo().companionStages[MOUNT] = stage;
    putGoods({.templateId = 1, .count = 1, .position = 31, .stage = 3});
    app().runFrames(PlayerInfoTester::BAG_QUIET_FRAMES);
    EXPECT_EQ(has("use_btn"), stage == 3);
  }
}

TEST_F(RedDotsTest, UsableItemsAreOfferedUnlessTheyArePotionsOrWereDeclined) {
  fill(*allTemplates::goodsTemplateList, {goodsRow(CategoryType::HP_DRUG_IDS[0], CategoryType::REDINSTANT),
                                          goodsRow(1, CategoryType::expType), goodsRow(2, CategoryType::expType)});
  logInAt(10);
  auto isOffered = [&](const GoodsRecord& goods, bool justGained = false) {
    putGoods(goods, justGained);
    app().runFrames(PlayerInfoTester::BAG_QUIET_FRAMES);
    return has("use_btn");
  };
  globalData.isCheckCanUseItem = true;
  EXPECT_FALSE(isOffered({.templateId = CategoryType::HP_DRUG_IDS[0], .count = 1, .position = 31}));
  globalData.isCheckCanUseItem = true;
  EXPECT_TRUE(isOffered({.templateId = 1, .count = 1, .position = 31}));
  tap("close_btn");
  EXPECT_FALSE(isOffered({.templateId = 1, .count = 2, .position = 31})) << "the player has declined it";
  EXPECT_TRUE(isOffered({.templateId = 1, .count = 3, .position = 31}, true)) << "the player has gained it once more";
  tap("close_btn");
  globalData.isCheckCanUseItem = true;
  // Both ids differ from those of the declined item, so the earlier refusal does not cover this
  // one.
  const GoodsRecord otherItem{.goodsId = 9, .templateId = 2, .count = 1, .position = 32};
  EXPECT_TRUE(isOffered(otherItem));
  tap("close_btn");
  EXPECT_FALSE(isOffered(otherItem));
  // The same record is refused just before this call and offered just after it, so the call alone
  // must have lifted the refusal.
  GoodsInfoTester::offerItemsAgain();  // as the bag's sort button does
  EXPECT_TRUE(isOffered(otherItem));
}
