/*
 * Acts as the server towards the welfare windows and checks what the client shows and which
 * requests it sends. The fixture loads the tables, makes a hero of level 50 and fixes the date. A
 * test then opens a page, sends messages through the fake server, and looks at named widgets,
 * shared models or the requests that arrived. The last test needs no screen: it checks a price
 * function with plain numbers.
 */
#include "core/events/welfare.h"

#include "core/events/guide.h"
#include "core/texts.h"
#include "data/model/activities/activity_info.h"
#include "data/model/system_date_info.h"
#include "data/model/welfare/welfare_info.h"
#include "data/static/welfare/welfare_template.h"
#include "engine/scene/scroll.h"
#include "features/welfare/install.h"
#include "features/welfare/welfare_panel.h"
#include "net/install.h"
#include "protocol/welfare.h"
#include "tests/support/fake_server.h"
#include "tests/support/own_goods.h"
#include "tests/support/screen_test.h"
#include "tests/support/tip_capture.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "ui/window_pages.h"

struct WelfareTest : ScreenTest {
  FakeServer server;
  WelfareTest() : ScreenTest({installNet, installWelfare}) {
    loadTables();
    beWarrior(50);
    models::systemDateInfo->setTimeZone(8);
    models::systemDateInfo->syncSystemDate(1'700'000'000);  // the 15th for the server, the 14th in London
  }
  // Hides the global function of the same name, so the call inside needs its ::, or it would call
  // itself for ever.
  void openPage(WindowPage page) {
    ::openPage(page);
    app().runFrames(20);
  }
};

TEST_F(WelfareTest, TheMonthCardIsTheFirstPageOfABeginner) {
  selfInfo().level = 19;
  openPage(PanelTab::welfare);
  EXPECT_TRUE(widget("buyBtn").enabled());
  EXPECT_FALSE(has("WelfareSignView"));
}

TEST_F(WelfareTest, AMissingSignInRewardCanBeFetchedLater) {
  struct Case {
    MonthAwardInfo state;
    int signs, fetches;
  };
  openPage(WelfarePage::sign);
  // Today is the 15th, so a first list without 15 calls for one sign-in. The second list holds the
  // rewards already fetched: {14} and today's sign-in make two, so with only {1} fetched, reward 2
  // is due. With {1, 2} nothing is due, and the 0 comes from the default GiftRequest.
  for (auto& [state, signs, fetches] : {Case{{{14}, {1}}, 1, 2}, Case{{{14, 15}, {1}}, 0, 2}, Case{{{14, 15}, {1, 2}}, 0, 0},
                                        Case{{{13, 14}, {1}}, 1, 2}}) {  // yesterday's reward was not fetched
    server.send(MessageType::MONTH_AWARD_INFO, state);
    bus().dispatch(GlobalEventType::newly_welfareSign);
    bus().dispatch(GlobalEventType::newly_welfareSignAward);
    EXPECT_EQ(server.takeRequestCount(MessageType::MONTH_AWARD_SIGN), signs);
    EXPECT_EQ(server.takeRequest(MessageType::MONTH_AWARD_FETCH).value_or(GiftRequest{}).number, fetches);
  }
}

TEST_F(WelfareTest, ScrollsToTheNextReward) {
  // Goes line by line until item() returns null, and judges only the first cell whose light is on.
  // Without such a cell the answer is false, so an unmarked reward fails the test too.
  auto dueInSight = [this] {
    auto& list = widget("ScrollView_489077");
    for (int line = 0; auto* cells = dynamic_cast<ListView&>(list).item(line); ++line)
      for (auto& cell : cells->children())
        if (auto* light = cell->find<Widget>("nextLight"); light->enabled())
          return list.windowRect().contains(light->windowRect().centre());
    return false;
  };
  openPage(WelfarePage::sign);
  MonthAwardInfo state;
  for (int day = 1; day <= 22; ++day) state.claimedNumbers.push_back(day);
  // The order counts: after 22 claimed days the next reward is far down, and the empty state needs
  // the same open list to go back up.
  for (auto& info : {state, MonthAwardInfo{}}) {  // late in a month, and in the next one
    server.send(MessageType::MONTH_AWARD_INFO, info);
    app().runFrames(20);
    EXPECT_TRUE(dueInSight()) << info.claimedNumbers.size();
  }
}

TEST_F(WelfareTest, AGiftIsMarkedAsClaimedWhenTheServerConfirmsIt) {
  bus().dispatch(GlobalEventType::scene_showSevenDayPanel);
  EXPECT_FALSE(widget("getBtn").touchable());
  server.send(MessageType::DAY_AWARD_INFO, {9, {1}});
  tap("getBtn");
  EXPECT_EQ(server.takeRequest(MessageType::DAY_AWARD_FETCH).value().number, 7);
  EXPECT_FALSE(widget("hasGot").enabled());
  server.send(MessageType::DAY_AWARD_INFO, {9, {1, 7}});
  EXPECT_TRUE(widget("hasGot").enabled());
  EXPECT_FALSE(widget("getBtn").enabled());
}

TEST_F(WelfareTest, ExperienceIsSoldOnlyAtAKnownPrice) {
  openPage(WelfarePage::experience);
  EXPECT_FALSE(widget("exchangeBtn").touchable());
  server.send(MessageType::WELFARE_EXP_INFO, {0, 60, 5000});
  EXPECT_TRUE(widget("exchangeBtn").touchable());
  server.send(MessageType::DOUBLEWELFARE, {{{DoubleWelfare::expPurchase, true}}});
  EXPECT_FALSE(widget("exchangeBtn").touchable());
  // No count was taken earlier in this test, so the 2 covers the requests since the page was
  // opened, not just those after the last message.
  EXPECT_EQ(server.takeRequestCount(MessageType::WELFARE_EXP_INFO), 2);
  selfInfo().level = 10000;
  server.send(MessageType::WELFARE_EXP_INFO, {0, 60, 5000});
  EXPECT_FALSE(widget("exchangeBtn").touchable());
}

TEST_F(WelfareTest, LostExperienceIsOfferedUntilItIsFetched) {
  TipCapture tips;
  server.send(MessageType::LOSS_INFO, {900});
  EXPECT_EQ(models::welfareInfo->lossExp, 900);
  serverSocket().deliver(MessageType::LOSS_FETCH, "");
  EXPECT_EQ(models::welfareInfo->lossExp, 0);
  EXPECT_EQ(tips.take(), texts("common.btnlabel76"));
}

TEST_F(WelfareTest, AnUnknownGiftCodeIsRefusedWithAText) {
  TipCapture tips;
  server.send(MessageType::ACTIVE_CODE, {ActiveCode::Result{3}});
  EXPECT_EQ(tips.take(), texts("ActiveCodeMessageHandler.text2"));
}

TEST(ExperiencePrice, DependsOnTheShareOfTheNextLevelThatTheOfferCovers) {
  // 3.5 of 10 million is 35% of a level and costs 72, while a whole level costs 1000, so the price
  // rises faster than the share. The discounted price is 35, not exactly half of 72.
  EXPECT_EQ(experiencePrice(3'500'000, 10'000'000, false), 72);
  EXPECT_EQ(experiencePrice(3'500'000, 10'000'000, true), 35);
  EXPECT_EQ(experiencePrice(100'000'000, 100'000'000, false), 1000);
  EXPECT_EQ(experiencePrice(60'000, 10'000'000, false), 2);
}
