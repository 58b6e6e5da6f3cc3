/*
 * Checks the promotion windows: gifts, goals, exchanges, the wheel and the seasonal events. A test
 * fills the static template lists, opens a page and then plays the server's messages, reading the
 * result from widgets, red dots or requests. Time is a shared input: the clock is set by hand, and
 * the change of hour has to be dispatched unless frames run past it. Templates must be filled
 * before the window opens, because its tabs and rows come from them.
 */
#include "protocol/promotions.h"

#include "core/events/global.h"
#include "core/global_data.h"
#include "core/texts.h"
#include "data/model/activities/open_info.h"
#include "data/model/companions/companions.h"
#include "data/model/red_dots.h"
#include "data/model/server_clock.h"
#include "data/model/system_date_info.h"
#include "data/static/activities/open_pages.h"
#include "data/static/activities/operate_template.h"
#include "data/static/goods/exchange_template.h"
#include "engine/scene/scroll.h"
#include "features/promotions/install.h"
#include "tests/support/fake_server.h"
#include "tests/support/game_data.h"
#include "tests/support/items.h"
#include "tests/support/own_goods.h"
#include "tests/support/screen_test.h"
#include "ui/kit/windows/no_alert_utils.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

struct PromotionsTest : ScreenTest {
  // FIRST_DAY is a midnight at UTC+8, the zone set in the constructor: 19,700 whole days since the
  // epoch, less 8 hours. Tests add hours to it, so + 25 * HOUR is 01:00 on the second day.
  static constexpr int HOUR = 3600, DAY = 24 * HOUR, FIRST_DAY = 19'700 * DAY - 8 * HOUR, NEVER = INT32_MAX;
  static constexpr int MOUNT_GOAL = 13;
  FakeServer server;

  PromotionsTest() : ScreenTest({installPromotions}) {
    loadTables();
    beWarrior(30);
    models::systemDateInfo->setTimeZone(8);
    // The server opens at 10:00 and the clock stands at 12:00 on the same day.
    globalData.openTime = ServerTime{FIRST_DAY + 10 * HOUR};
    setClock(FIRST_DAY + 12 * HOUR);
  }

  static void setClock(int seconds) { models::systemDateInfo->syncSystemDate(seconds); }

  // Makes a row without an end and with one stone as its reward, so that a test states just what
  // it is about. The page decides under which tab the row appears.
  static OpenTemplateInfo row(int id, int page, std::string condition, int count = 1, int type = 0) {
    return {.id = id,
            .type = type,
            .showType = page,
            .finish = ActivityPeriod::ENDLESS,
            .finishData = ServerTime{NEVER},
            .count = count,
            .conditionList = std::move(condition),
            .itemList = {{STRENGTH_STONE, 1}}};
  }

  // Closes the current window first, so that the page is built from the present templates and
  // time. The last five frames let its rows appear.
  void open(WindowPage page) {
    globalManager.uiPanelContainer->close();
    app().runFrames(40);  // until the screen shows what the new time has changed
    openPage(page);
    app().runFrames(5);
  }

  // A button can be visible and still refuse touches, so both states are needed.
  bool takesTouches(std::string_view path) { return widget(path).enabled() && widget(path).touchable(); }
};

TEST_F(PromotionsTest, ARechargeGiftShowsHowOftenItCanBeClaimedAndHasARedDot) {
  struct Case {
    std::string condition;
    int charged, claimed, waiting;
  };
  // The sign of 50 is taken off the charge before it is divided by the condition. For 1050 this is
  // 1000 / 100 = 10, capped at the row's 5, less 2 claimed: 3 wait. For 349 it is 299 / 100 = 2,
  // less 2: none, while 350 gives one. A condition of 0 or an empty one must offer nothing rather
  // than divide by zero.
  for (auto& each :
       {Case{"100", 1050, 2, 3}, {"100", 350, 2, 1}, {"100", 349, 2, 0}, {"100", 9000, 5, 0}, {"0", 9000, 0, 0}, {"", 9000, 0, 0}}) {
    globalManager.uiPanelContainer->close();
    fill(*allTemplates::openTemplateList, {row(1, OpenPageType::recharge, each.condition, 5)});
    open(PanelTab::open);
    selfInfo().moneyInfo.chargeValue = each.charged;
    server.send(MessageType::ACTIVE_OS_INFO, {{{.id = 1, .count = each.claimed, .sign = 50}}});
    app().runFrames(10);
    SCOPED_TRACE(each.condition + " " + std::to_string(each.charged));
    EXPECT_EQ(takesTouches("claimBtn"), each.waiting > 0);
    EXPECT_EQ(redDots().count({PopType::open, OpenPageType::recharge}), each.waiting > 0);
    // The bubble with the number appears from two waiting claims on; a single one has just the
    // button and the red dot.
    EXPECT_EQ(widget("countBubble").enabled() ? text("countLabel") : "", each.waiting > 1 ? std::to_string(each.waiting) : "");
    EXPECT_EQ(widget("takenMark").enabled(), each.claimed == 5);
  }
}

TEST_F(PromotionsTest, AnExchangeHasARedDotUntilItIsMadeThatDay) {
  fill(*allTemplates::exchangeTemplateList, {{.id = 1, .showType = 1, .materialIds = {{STRENGTH_STONE, 1}}, .endTime = ServerTime{NEVER}}});
  // The stone is the material of the exchange, which could not be made without it.
  putGoods(GoodsInfoList::BAG, STRENGTH_STONE);
  // Sends the given exchanges as made once and returns whether the red dot is lit some frames
  // later. An empty list leaves earlier exchanges as they were, so after {} the answer depends on
  // what the client remembers and on the day.
  auto isMarkedAfter = [&](std::vector<int> made) {
    GoodsExchangeListRecord list;
    for (int id : made) list.exchanges.push_back({id, 1});
    server.send(MessageType::GOODS_EXCHANGE_LIST, list);
    app().runFrames(10);
    return redDots().count({PopType::open, OpenPageType::exchange}) > 0;
  };
  EXPECT_TRUE(isMarkedAfter({}));
  EXPECT_FALSE(isMarkedAfter({1}));
  EXPECT_FALSE(isMarkedAfter({2})) << "the server may send only the exchanges that have changed";
  selfInfo().userId = 1;
  // The exchange is made anew in each round, then the clock moves on. Hour 13 is still the first
  // day and the dot stays off; hour 24 is the next midnight, and hour 56 is 08:00 on the third
  // day, so both bring it back.
  for (int hours : {13, 24, 56}) {
    EXPECT_FALSE(isMarkedAfter({1}));
    setClock(FIRST_DAY + hours * HOUR);
    bus().dispatch(GlobalEventType::global_systemHour);
    EXPECT_EQ(isMarkedAfter({}), hours >= 24)
        << "hour 56: the computer was suspended over midnight, and the client notices the new day all the same";
  }
  // The clock is already on the fourth day when the list arrives, but the hour has not been
  // announced. The list must not count for the new day: the event that follows clears it.
  setClock(FIRST_DAY + 72 * HOUR);
  EXPECT_FALSE(isMarkedAfter({1})) << "the client's clock runs fast: the exchange was made yesterday";
  bus().dispatch(GlobalEventType::global_systemHour);
  EXPECT_TRUE(isMarkedAfter({}));
  // Without a known time the exchange cannot be given a day yet. It has to count for the day of
  // the first time that arrives, here hour 110, which is 14:00 on the fifth day.
  models::systemDateInfo->clearAllData();
  isMarkedAfter({1});
  setClock(FIRST_DAY + 110 * HOUR);
  EXPECT_FALSE(isMarkedAfter({})) << "the server may send its time after the exchanges";
}

TEST_F(PromotionsTest, TheFirstDayLastsFromTheServersOwnMidnightToTheNext) {
  // 00:30 and 04:30 at UTC+8 fall on the previous day in UTC, 10:30 and 23:30 on the next. All
  // four must give the same midnight, which a calendar reckoned in UTC would miss.
  for (int hour : {0, 4, 10, 23}) {
    globalData.openTime = ServerTime{FIRST_DAY + hour * HOUR + 1800};
    EXPECT_EQ(serverCalendar().openingMidnight, ServerTime{FIRST_DAY}) << hour;
  }
}

TEST_F(PromotionsTest, TheTimeLeftIsToTheEarlierEndAndAnEventLosesItsTabAtTheNextFullHour) {
  auto byDate = row(1, OpenPageType::recharge, "1"), byDay = row(2, OpenPageType::spending, "1");
  // Both ends are set, the fifth day and a date. The date comes first: 3 days and 16.5 hours after
  // FIRST_DAY, less the 12 hours gone by, leaves 76.5 hours, hence the label starting with 76.
  byDate.finish = 5;
  byDate.finishData = ServerTime{FIRST_DAY + 3 * DAY + 16 * HOUR + 1800};
  byDay.finish = 1;
  fill(*allTemplates::openTemplateList, {byDate, byDay, row(3, 18, "1"), row(4, OpenPageType::redPackets, "1")});
  open(PanelTab::open);
  EXPECT_TRUE(text("timeLabel").starts_with("76")) << text("timeLabel");
  EXPECT_FALSE(has("pageTab18"));
  EXPECT_FALSE(has("pageTab29"));
  // The one-day event is over at this moment, yet its tab can still be tapped and says so. The tab
  // goes with the hour event, which also closes the window; asking for the lost page afterwards
  // falls back to the first tab.
  setClock(FIRST_DAY + DAY);
  tap("pageTab3");
  EXPECT_EQ(text("timeLabel"), texts("OpenPanel.text29"));
  bus().dispatch(GlobalEventType::global_systemHour);
  app().runFrames(40);
  EXPECT_FALSE(has("tabList"));
  open(OpenPageType::spending);
  EXPECT_FALSE(has("pageTab3"));
  EXPECT_TRUE(has("timesLabel"));  // the page of the first tab is shown
}

TEST_F(PromotionsTest, TheGoalOfADayIsListedUntilMidnight) {
  auto goal = row(1, OpenPageType::playerGoal, "60,20");
  // Days count from 0 at the opening midnight, so 1 is the second day, hours 24 to 48. Hours 25
  // and 47 list the goal and 49 does not, although finish is later. The 20 in the condition is the
  // number of players shown in 12/20.
  goal.begin = 1;
  goal.finish = 3;
  fill(*allTemplates::openTemplateList, {goal});
  for (auto [hour, listed] : {std::pair{25, true}, {47, true}, {49, false}}) {
    setClock(FIRST_DAY + hour * HOUR);
    open(PanelTab::open);
    server.send(MessageType::ACTIVE_OS_TOTAL_PAY, OpenTotalPay{12});
    app().runFrames(2);
    EXPECT_EQ(has("peopleLabel") ? text("peopleLabel") : "", listed ? "12/20" : "") << hour;
  }
}

TEST_F(PromotionsTest, AStageGoalIsClaimedOnceAndOnlyWhenReached) {
  // Row 2 gets the first button although it is second in the table. Row 3 has another type, which
  // the stage message for MOUNT_GOAL does not concern.
  fill(*allTemplates::openTemplateList,
       {row(1, OpenPageType::stageGoals, "4,10,2", 1, MOUNT_GOAL), row(2, OpenPageType::stageGoals, "4,10,1", 1, MOUNT_GOAL),
        row(3, OpenPageType::stageGoals, "4,1,1", 1, 99)});
  selfInfo().vipLevel = 2;
  open(PanelTab::open);
  auto sendStage = [&] {
    server.send(MessageType::ACTIVE_OS_STAGE, {MOUNT_GOAL, 10});
    app().runFrames(3);
  };
  sendStage();
  // The goal behind claimBtn2 is not reached and sends nothing. The second tap on claimBtn1 comes
  // before any answer and must not claim again, so a single request is left, for id 2.
  for (auto button : {"claimBtn2", "claimBtn1", "claimBtn1"}) tap(button);
  EXPECT_EQ(server.takeRequest(MessageType::ACTIVE_OS_AWARD).value_or(OpenAwardRequest{}).awardId, 2);
  EXPECT_EQ(server.takeRequestCount(MessageType::ACTIVE_OS_AWARD), 0);
  EXPECT_FALSE(widget("takenMark1").enabled());
  // A new stage message makes the button usable again as long as the server has not counted the
  // claim. The mark waits for that count and does not appear on the tap.
  sendStage();
  EXPECT_TRUE(takesTouches("claimBtn1"));
  server.send(MessageType::ACTIVE_OS_INFO, {{{.id = 2, .count = 1}}});
  app().runFrames(2);
  EXPECT_TRUE(widget("takenMark1").enabled());
}

TEST_F(PromotionsTest, TheStageGoalsScrollToTheFirstThatIsNotUsedUp) {
  constexpr int LAST_TIER_OF_FIRST_GOAL = 3;
  std::vector<OpenTemplateInfo> tiers;
  for (int id = 1; id <= 4 * LAST_TIER_OF_FIRST_GOAL; ++id) tiers.push_back(row(id, OpenPageType::stageGoals, "4,10,1", 1, MOUNT_GOAL));
  fill(*allTemplates::openTemplateList, tiers);
  open(PanelTab::open);
  // Twelve rows are listed and the third is reported as claimed, which has to be enough to move
  // the list down.
  server.send(MessageType::ACTIVE_OS_INFO, {{{.id = LAST_TIER_OF_FIRST_GOAL, .count = 1}}});
  server.send(MessageType::ACTIVE_OS_STAGE, {MOUNT_GOAL, 10});
  app().runFrames(20);
  auto& list = static_cast<ListView&>(widget("listPanel"));
  float scrolled = list.offset().y;
  // Going back to the top gives the offset to compare with; if it were the same, the list would
  // not have scrolled.
  list.scrollToPercent(0, 0);
  EXPECT_NE(list.offset().y, scrolled);
}

TEST_F(PromotionsTest, TheRewardOfAStageStaysUntilItIsClaimed) {
  constexpr int OF_THE_MOUNT = 4, STAGES = OpenTemplateInfo::STAGE_AWARD_SHOW_TYPE;
  constexpr auto MOUNT = CompanionKind::rider;
  fill(*allTemplates::openTemplateList,
       {row(1, STAGES, "2", 1, OF_THE_MOUNT), row(2, STAGES, "5", 1, OF_THE_MOUNT), row(3, STAGES, "8", 1, OF_THE_MOUNT)});
  models::openInfo->updateList();
  models::companions->of(MOUNT).stage = 3;
  EXPECT_EQ(models::openInfo->findClaimableStage(MOUNT), 2);  // before the server has sent any progress
  server.send(MessageType::ACTIVE_OS_INFO, {{{.id = 1, .count = 1}}});
  // Stage 2 has been claimed. At stage 4 nothing waits, because 5 is not reached; at stage 8 both
  // 5 and 8 are reached, and the lower one is offered until it is claimed.
  for (auto [stage, waiting] : {std::pair{4, 0}, {5, 5}, {8, 5}}) {
    models::companions->of(MOUNT).stage = stage;
    EXPECT_EQ(models::openInfo->findClaimableStage(MOUNT), waiting) << stage;
  }
}

TEST_F(PromotionsTest, TheWheelClaimsOnceForEachSpin) {
  constexpr int LONG_ENOUGH = 660;  // frames
  // Gold for the spins; the notice is switched off so that a tap on the button starts the wheel
  // directly.
  setMoney({.gold = 200});
  NoAlertUtils::setNotShow(NoAlertUtils::XUNBAO_ZHUANPAN);
  open(WindowPage::ofMergedServers(CombinedActiveRecord::wheel));
  for (int pick : {7, 11}) {
    tap("startBtn");
    server.send(MessageType::ZHUANPAN_XUNBAO_INFO, {pick});
    app().runFrames(LONG_ENOUGH);
    // The light is checked for pick 7 alone; for 11 the condition is true by itself.
    EXPECT_TRUE(pick != 7 || widget("light7").enabled());
    EXPECT_EQ(server.takeRequestCount(MessageType::ZHUANPAN_XUNBAO_GET), 1) << pick;
  }
  // The third spin is left before the server has answered, by changing the tab and closing the
  // window. It must still be claimed, and not twice. The picks were not taken inside the loop, so
  // they add up to 3, while the claims were and leave 1.
  tap("startBtn");
  tap("pageTab1");
  globalManager.uiPanelContainer->close();
  EXPECT_EQ(server.takeRequestCount(MessageType::ZHUANPAN_XUNBAO_PICK), 3);
  EXPECT_EQ(server.takeRequestCount(MessageType::ZHUANPAN_XUNBAO_GET), 1);
}

TEST_F(PromotionsTest, AnEventHasNoTabIfTheFirstRowOfItsKindIsOver) {
  // The first row ended at FIRST_DAY, before the clock's noon, and the second has no end. The
  // first row of a kind decides, so the running one does not bring the tab back.
  ActivityPeriod over{0, 1, {}, ServerTime{FIRST_DAY}}, running{0, ActivityPeriod::ENDLESS, {}, ServerTime{NEVER}};
  fill(*allTemplates::operateActiveTemplateList, {{.id = 1, .type = OperateActiveTemplateInfo::magpieFestival, .period = over},
                                                  {.id = 2, .type = OperateActiveTemplateInfo::magpieFestival, .period = running}});
  open(WindowPage::ofSeason(OperateActiveTemplateInfo::magpieFestival));
  EXPECT_FALSE(has("pageTab10"));
  EXPECT_TRUE(widget("emptyLabel").enabled());
  globalData.eventsAlwaysOpen = true;
  open(WindowPage::ofSeason(OperateActiveTemplateInfo::magpieFestival));
  EXPECT_EQ(text("timeLabel"), texts("TitleViewII.text11"));
}

TEST_F(PromotionsTest, WishesAreSentInTheirOrderAndCannotBeChangedAfterwards) {
  globalData.eventsAlwaysOpen = true;
  open(WindowPage::ofSeason(OperateActiveTemplateInfo::newYearWishes));
  NewYearWishInfo board;
  for (int position = 1; position <= 11; ++position) board.offered.push_back({position, STRENGTH_STONE, position});
  server.send(MessageType::NEW_YEAR_WISH_INFO, board);
  // Wishes 4 and 2 are chosen, then the first is taken back and 2 moves up. 9 and 1 fill the three
  // places, so the tap on 5 changes nothing, which gives 2, 9, 1.
  for (auto cell : {"poolCell4", "poolCell2", "wishCell1", "poolCell9", "poolCell1", "poolCell5", "confirmBtn"}) tap(cell);
  auto sent = server.takeRequest(MessageType::NEW_YEAR_CHOICE);
  ASSERT_TRUE(sent);
  EXPECT_EQ(sent->positions, (std::vector{2, 9, 1}));
  EXPECT_TRUE(takesTouches("confirmBtn"));
  // Positions start at 1 and the vector at 0, so wish 2 is offered[1]. Choosing ends when the
  // server returns these wishes; sending them alone leaves the button active.
  board.wished = {board.offered[1], board.offered[8], board.offered[0]};
  server.send(MessageType::NEW_YEAR_WISH_INFO, board);
  EXPECT_FALSE(takesTouches("confirmBtn"));
  EXPECT_FALSE(takesTouches("goldBtn"));
}

TEST_F(PromotionsTest, AtMidnightTheWishesAreRequestedAgain) {
  globalData.eventsAlwaysOpen = true;
  // Two seconds before midnight. Opening the page asks once and midnight asks again, hence two
  // requests. After four seconds about two of the new day are gone, so the time left is near
  // 23:59:58 and its last digit is left open.
  setClock(FIRST_DAY + DAY - 2);
  open(WindowPage::ofSeason(OperateActiveTemplateInfo::newYearWishes));
  runSeconds(4);
  EXPECT_EQ(server.takeRequestCount(MessageType::NEW_YEAR_WISH_INFO), 2);
  EXPECT_TRUE(text("leftLabel").starts_with("23:59:5")) << text("leftLabel");
}

TEST_F(PromotionsTest, LootDoesNotRebuildTheRows) {
  fill(*allTemplates::openTemplateList, {row(1, OpenPageType::recharge, "100", 5)});
  open(PanelTab::open);
  // Returns the address of the cell's first child, which changes when the row is built again.
  auto cell = [this] { return widget("cell1").children().front().get(); };
  // Copper from loot must keep the row. The last case repeats the copper and changes payValue, so
  // the payment alone causes the rebuild.
  for (auto [money, anew] : {std::pair{MoneyRecord{.copper = 1}, false}, {{.copper = 2}, false}, {{.copper = 2, .payValue = 9}, true}}) {
    auto* before = cell();
    setMoney(money);
    app().runFrames(2);
    EXPECT_EQ(cell() != before, anew);
  }
}

TEST_F(PromotionsTest, APaymentAsksHowManyPlayersHaveRecharged) {
  fill(*allTemplates::openTemplateList, {row(1, OpenPageType::playerGoal, "60,20")});
  open(PanelTab::open);
  // Opening the page asks once. Taking that request here means the next count belongs to the
  // payment.
  EXPECT_EQ(server.takeRequestCount(MessageType::ACTIVE_OS_TOTAL_PAY), 1);
  setMoney({.chargeValue = 60});
  EXPECT_EQ(server.takeRequestCount(MessageType::ACTIVE_OS_TOTAL_PAY), 1);
}

TEST_F(PromotionsTest, ANewNumberOfPlayersDoesNotScrollTheList) {
  std::vector<OpenTemplateInfo> goals;
  for (int day = 1; day <= 7; ++day) goals.push_back(row(day, OpenPageType::playerGoal, "60,20"));
  fill(*allTemplates::openTemplateList, goals);
  open(PanelTab::open);
  for (int people : {12, 13}) {
    // The list is looked up in each round. The first number, 12, may still move it; from 12 to 13
    // the offset must stay at the place it was scrolled to.
    auto& list = static_cast<ListView&>(widget("listPanel"));
    list.scrollToPercent(0, 50);
    float place = list.offset().y;
    server.send(MessageType::ACTIVE_OS_TOTAL_PAY, {people});
    app().runFrames(20);
    EXPECT_TRUE(people == 12 || list.offset().y == place) << place << " " << list.offset().y;
  }
}
