/*
 * Checks the points bar of the daily activities, the paid finishing of tasks and the choice of the
 * achievement step to show. The tests put server data straight into the models and then read the
 * widgets, tips and requests that follow, or the rule's own result.
 */
#include "protocol/daily.h"

#include "core/words.h"
#include "data/model/activities/activity_info.h"
#include "data/model/tasks/task_item_list.h"
#include "features/daily/achievement_rules.h"
#include "features/daily/install.h"
#include "features/daily/quick_finish.h"
#include "protocol/tasks.h"
#include "tests/support/belongings.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

struct DailyTest : BelongingsTest {
  DailyTest() : BelongingsTest({installDaily}) {}
};

TEST_F(DailyTest, TheBarStandsOnAChestOrHalfwayToTheNext) {
  openPage(PanelTab::activity);
  // The chests stand 20 points apart. Exactly 20 reaches the first, 21 shows 30 as halfway between
  // 20 and 40, and anything below 20 shows 0.
  for (auto [points, percent] : {std::pair{19, 0}, {20, 20}, {21, 30}, {55, 50}, {99, 90}, {101, 100}}) {
    models::activityInfo->initAward({{}, points});
    EXPECT_EQ(scene().find<LoadingBar>("pointsBar")->percent(), percent) << points;
  }
}

TEST_F(DailyTest, FinishingAtOnceNeedsTheVipLevelAndTheGoldForTheRemainingRounds) {
  constexpr int QUEST = 11905, LOOP = ActivityTemplateInfo::loopTask;
  Owner row;
  // The activity is named only by its type, so the task id in the request has to come from this
  // list.
  models::taskItemList->apply({{{.taskId = QUEST, .needCounts = "3"}}});
  selfInfo().moneyInfo.gold = 9;
  selfInfo().vipLevel = 2;
  askToFinishQuickly(row, LOOP);
  EXPECT_EQ(takeTip(), texts("ActivityItem.text7"));

  selfInfo().vipLevel = 3;
  models::activityInfo->initInfo({{{LOOP, 5}}});
  askToFinishQuickly(row, LOOP);
  tap("nomalBtn1");
  EXPECT_EQ(takeTip(), texts(Word::notEnoughDiamonds));
  EXPECT_EQ(server.takeRequestCount(MessageType::TASK_QUICK_FINISH), 0);

  // The window is opened at 5 and confirmed at 4. The 9 gold is too little for 5 but enough for 4,
  // so the price must be worked out on confirming.
  askToFinishQuickly(row, LOOP);
  models::activityInfo->initInfo({{{LOOP, 4}}});
  tap("nomalBtn1");
  EXPECT_EQ(server.takeRequest(MessageType::TASK_QUICK_FINISH).value().taskId, QUEST);
}

TEST_F(DailyTest, AnAchievementShowsItsFirstUnclaimedStep) {
  // KILLS has steps at 100, 1000 and 5000, LADDER at 10, 40, 80 and 120.
  constexpr int KILLS = 1, LADDER = ActivityAchievementTemplateInfo::TOTAL_POINTS_TYPE;
  using enum AchievementStep::State;
  using enum AchievementRecord::Mode;
  struct Case {
    int type;
    AchievementInfo info;
    int step;
    AchievementStep::State state;
  };
  // The first number of the info counts only for LADDER: 999 there leaves KILLS open, and 39 stays
  // below 40 although the record says 999. With atMost the value must not exceed the step, so
  // against 100 a 5 is claimable and 101 is not.
  for (auto& each : {Case{KILLS, {999, {}}, 1, open},
                     {KILLS, {0, {{KILLS, atLeast, 999, {1}}}}, 2, open},
                     {KILLS, {0, {{KILLS, atLeast, 1000, {1}}}}, 2, claimable},
                     {KILLS, {0, {{KILLS, atLeast, 5000, {1, 2, 3}}}}, 3, finished},
                     {KILLS, {0, {{KILLS, atMost, 5, {}}}}, 1, claimable},
                     {KILLS, {0, {{KILLS, atMost, 101, {}}}}, 1, open},
                     {KILLS, {0, {{KILLS, AchievementRecord::Mode{3}, 100, {}}}}, 1, unknown},
                     {LADDER, {10, {}}, 1, claimable},
                     {LADDER, {39, {{LADDER, atLeast, 999, {1}}}}, 2, open}}) {
    models::activityInfo->clearAllData();
    models::activityInfo->achievementInfo(each.info);
    auto [row, state] = currentAchievementStep(each.type);
    EXPECT_EQ(std::pair(row->id, state), std::pair(each.step, each.state));
  }
}
