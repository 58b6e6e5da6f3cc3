/*
 * Calls the rules for prices, suits and looks directly, and tests the panels from outside: a
 * server message sets the child, taps and frames drive the panel, and the requests it sent are
 * counted. Reading a count also empties it, so an expectation covers only what was sent since the
 * last reading. Where waiting matters, the server clock is synced before the messages, whose times
 * are relative to it.
 */
#include "data/model/child/child_info.h"
#include "data/model/system_date_info.h"
#include "features/child/child_panel.h"
#include "features/child/child_skill_panel.h"
#include "features/child/install.h"
#include "tests/support/belongings.h"
#include "tests/support/items.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

struct ChildTest : BelongingsTest {
  ChildTest() : BelongingsTest({installChild}) { selfInfo().level = 70; }
};

TEST(ChildRules, FinishingEarlyCostsOneGoldForEachTenMinutesBegun) {
  // One second already costs a whole block of ten minutes, while 3600 seconds are exactly six
  // blocks and cost 6, not 7.
  for (auto [seconds, discounted, gold] : {std::tuple{0, false, 0}, {1, false, 1}, {3600, false, 6}, {3600, true, 5}})
    EXPECT_EQ(skipWaitPrice(seconds, discounted), gold) << seconds;
}

TEST(ChildRules, EachStoneFillsOneShapeOfASuit) {
  // Shape 1 is wanted twice but only one stone has it, so the second place stays at 0 and the suit
  // is inactive. The stone of stage 3 added later takes the first place and moves the one of stage
  // 2 to the second: the stronger stone goes first.
  ChildPiece piece{.suitShapes = {1, 1, 2}, .stones = {{.stage = 2, .shape = 1}, {.stage = 1, .shape = 2}}};
  EXPECT_EQ(suitStages(piece), (std::array{2, 0, 1}));
  EXPECT_FALSE(isSuitActive(piece));
  piece.stones.push_back({.stage = 3, .shape = 1});
  EXPECT_EQ(suitStages(piece), (std::array{3, 2, 1}));
  EXPECT_TRUE(isSuitActive(piece));
}

TEST_F(ChildTest, AttacksOnlyWithEquippedActiveSkills) {
  constexpr int FIRE = 11511, LIGHTNING = 11512, PASSIVE = 11513;
  // Only the first entry may attack. The second ends in 0, the third is passive, and the fourth is
  // left out although it ends in 1 like the first: it lies at 61.
  server.send(MessageType::CHILD_INFO,
              {.sex = 1,
               .level = 30,
               .bagSkillList = {{1, FIRE, 1, 1, 0, 1}, {2, LIGHTNING, 1, 1, 0, 0}, {3, PASSIVE, 1, 1, 0, 1}, {61, LIGHTNING, 1, 1, 0, 1}}});
  ASSERT_EQ(models::childInfo->skills.afkSkills.size(), 1u);
  EXPECT_EQ(models::childInfo->skills.afkSkills[0]->templateId, FIRE);
}

TEST_F(ChildTest, ASuitNeedsTheMatchingLookOfThePlayer) {
  constexpr int CIRCLE = 101;
  struct Case {
    int look;
    OwnLooks own;
    int suitLevel;
  };
  // A level of -1 means that the player lacks the matching look; another robe does not help, even
  // at level 3.
  for (auto& [look, own, suitLevel] :
       {Case{PURPLE_CHILD_ROBE, {.costumes = {{CLOUD_ROBE, 3}}}, -1}, Case{PURPLE_CHILD_ROBE, {.costumes = {{PURPLE_ROBE, 1}}}, 1},
        Case{CIRCLE, {}, -1}, Case{CIRCLE, {.circles = {{CIRCLE, 1}}}, 2}})
    EXPECT_EQ(lookSuitLevel(*childLookRow(look, 1, 2), true, own), suitLevel) << look;
}

TEST_F(ChildTest, ATapDuringADrawCostsNothing) {
  constexpr int DRAW_FRAMES = 120, NOW = 1'700'000'000, A_DAY = 86'400;
  models::systemDateInfo->syncSystemDate(NOW);
  ChildInfoRecord child{.sex = 1, .level = 30};
  server.send(MessageType::CHILD_INFO, child);
  auto panel = make<ChildSkillPanel>([] {});
  scene().add(*panel);
  tap("drawBtn");
  app().runFrames(DRAW_FRAMES);
  EXPECT_EQ(server.takeRequestCount(MessageType::CHILD_RANDOM_SKILL), 1);
  tap("drawBtn");  // the answer to the first draw has not arrived yet
  // The first draw needed no pages. With this time a day ahead, the next one has to be paid for.
  child.randomSkillTime = ServerTime{NOW + A_DAY};
  server.send(MessageType::CHILD_INFO, child);
  server.send(MessageType::CHILD_RANDOM_SKILL, ChildDrawnSkills{});
  app().runFrames(DRAW_FRAMES);
  EXPECT_EQ(server.takeRequestCount(MessageType::CHILD_RANDOM_SKILL), 0);

  // Pages for three draws, though only two are requested below, so a lack of pages cannot be what
  // stops the tap in between.
  putGoods({.templateId = ChildInfo::SKILL_PAGE_ITEM_ID, .count = 3 * ChildInfo::SKILL_DRAW_PRICE, .position = GoodsInfoList::BAG});
  auto tapAndCountDraws = [&] {
    tap("drawBtn");
    app().runFrames(DRAW_FRAMES);
    return server.takeRequestCount(MessageType::CHILD_RANDOM_SKILL);
  };
  EXPECT_EQ(tapAndCountDraws(), 1);  // costs pages
  tap("drawBtn");                    // the answer has not arrived yet
  server.send(MessageType::CHILD_RANDOM_SKILL, ChildDrawnSkills{});
  app().runFrames(DRAW_FRAMES);
  EXPECT_EQ(server.takeRequestCount(MessageType::CHILD_RANDOM_SKILL), 0);
  EXPECT_EQ(tapAndCountDraws(), 1);
}

TEST_F(ChildTest, DoNotAskAgainCoversEveryEarlyFinishOfTheDay) {
  constexpr int NOW = 1'700'000'000, TEN_MINUTES = 600;
  models::systemDateInfo->syncSystemDate(NOW);
  selfInfo().moneyInfo.gold = 1000;
  auto panel = make<ChildPanel>([] {});
  scene().add(*panel);
  auto tapAtLevel = [&](int level) {  // each level takes longer than the one before
    server.send(MessageType::CHILD_INFO, {.sex = 1, .stage = 1, .level = level, .time = ServerTime{NOW + level * TEN_MINUTES}});
    tap("levelUpBtn");
    return server.takeRequestCount(MessageType::CHILD_UP_LEVEL);
  };
  // The first tap only opens the question. Once the box is ticked and confirmed, the longer waits
  // of 6600 and 7200 seconds are skipped without asking.
  EXPECT_EQ(tapAtLevel(10), 0);
  tap("checkBox");
  tap("nomalBtn1");
  EXPECT_EQ(server.takeRequestCount(MessageType::CHILD_UP_LEVEL), 1);
  EXPECT_EQ(tapAtLevel(11), 1);
  EXPECT_EQ(tapAtLevel(12), 1);
}
