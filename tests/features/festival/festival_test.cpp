/*
 * Walks through the festival window, whose tabs and offers come and go with the server's clock.
 * The fixture sets that clock to one hour past midnight and chooses the day by moving the
 * festival's end. Tests that need offers fill the template tables before opening the window, then
 * send server messages and let frames run until a period begins or ends. open() can be called
 * again on an open window to change the tab.
 */
#include "core/events/festival.h"

#include "core/events/global.h"
#include "core/global_data.h"
#include "core/words.h"
#include "data/model/system_date_info.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/activities/festival_template.h"
#include "data/static/goods/category_type.h"
#include "engine/scene/scroll.h"
#include "features/festival/install.h"
#include "protocol/cross_rank.h"
#include "protocol/festival.h"
#include "tests/support/belongings.h"
#include "tests/support/game_data.h"
#include "tests/support/items.h"

struct FestivalTest : BelongingsTest {
  static constexpr int DAY = 86400;
  // Day 19700 begins at midnight UTC; taking off 8 hours gives midnight in time zone 8.
  static constexpr ServerTime MIDNIGHT{19'700 * DAY - 8 * 3600}, NOW = MIDNIGHT + 3600;
  // The numbers are tab positions. The ranking has no name here because it stands at 6 or, without
  // the tiers, at 5. Tab(6) is still a valid value, since this enum can hold up to 7.
  enum Tab { flashSale = 1, groupBuy, shop, cards, tiers };

  FestivalTest() : BelongingsTest({installFestival}) {
    models::systemDateInfo->setTimeZone(8);
    models::systemDateInfo->syncSystemDate(secondsSince1970(NOW));
    models::consumenGiftInfo->doubleEleven = true;
    setDay(1);
    selfInfo().userId = 7;
    selfInfo().moneyInfo.gold = 50;
  }
  // The day follows from the time left: day 1 ends 7 days after MIDNIGHT and day 4 ends 4 days
  // after it, while the clock stays.
  static void setDay(int day) { models::consumenGiftInfo->doubleElevenEndTime = MIDNIGHT + (8 - day) * DAY; }
  static void open(Tab tab) {
    bus().dispatch(GlobalEventType::scene_show_doubleEleven);
    bus().dispatch(GlobalEventType::doubleElevenJump, int{tab});
  }
  // A second has 60 frames; the 10 extra ones carry the clock past the boundary.
  static void waitSeconds(int seconds) { app().runFrames(60 * seconds + 10); }
  bool isFaceDown(int card) { return widget(formatText("back%s", card)).enabled(); }
};

TEST_F(FestivalTest, TheTabsDependOnTheRunningEventsAndTheDay) {
  struct Case {
    bool festival, rank;
    int day, tab;
    const char* page;
  };
  // On day 4 the tiers are gone, so tab 5 is the ranking or, without one, falls back to the flash
  // sale with its buyerList. When only the ranking runs, it takes tab 1.
  for (auto [festival, rank, day, tab, page] : {Case{true, true, 3, 5, "tier1"},
                                                {true, true, 3, 6, "bandList"},
                                                {true, true, 4, 5, "bandList"},
                                                {true, false, 4, 5, "buyerList"},
                                                {false, true, 1, 1, "bandList"},
                                                {false, false, 1, 1, "pageLayer"}}) {
    models::consumenGiftInfo->doubleEleven = festival;
    models::consumenGiftInfo->consumRank = rank;
    setDay(day);
    open(Tab(tab));
    EXPECT_TRUE(scene().find<Widget>(page)) << "day " << day << ", tab " << tab;
    tap("closeBtn");
  }
}

TEST_F(FestivalTest, AnOpenWindowLosesATabAtMidnightAndKeepsItsPage) {
  models::consumenGiftInfo->consumRank = true;
  // The open ranking stays although its position changes from 6 to 5. The open tiers vanish, and
  // the flash sale takes their place.
  for (auto [tab, page] : {std::pair{6, "bandList"}, {5, "buyerList"}}) {
    setDay(3);
    open(Tab(tab));
    EXPECT_EQ(scene().find<Widget>("tier1") != nullptr, tab == tiers);
    setDay(4);
    bus().dispatch(GlobalEventType::global_systemHour);
    EXPECT_TRUE(scene().find<Widget>(page)) << "tab " << tab;
    EXPECT_FALSE(scene().find<Widget>("tier1"));
    tap("closeBtn");
  }
}

TEST_F(FestivalTest, TheFlashSaleSellsOnlyDuringItsPeriods) {
  // The periods meet at NOW + 5 and cost 50 and 51. With 50 gold the first is affordable and the
  // second is not.
  fill(*allTemplates::doubleElevenViewOneTemplateList,
       {{1, {{STRENGTH_STONE, 1}}, 2, 50, 5, NOW + 2, NOW + 5}, {2, {{CategoryType::SKILL_BOOK, 1}}, 1, 51, 5, NOW + 5, NOW + 8}});
  open(flashSale);
  tap("card2/buyBtn");
  EXPECT_EQ(takeTip(), texts("DoubleElevenViewOneItem.text6"));

  waitSeconds(2);
  tap("card2/buyBtn");
  EXPECT_EQ(server.takeRequest(MessageType::DOUBLE_ELEVEN_ONE_BUY).value().slotNumber, 1);
  server.send(MessageType::DOUBLE_ELEVEN_ONE_INFO, {{{1, {{8, "[0xff0000]甲", 3}, {9, "乙", 1}}}}});
  tap("card2/buyBtn");
  EXPECT_EQ(takeTip(), texts("DoubleElevenViewOneItem.text5"));

  waitSeconds(3);
  EXPECT_EQ(scene().find<ListView>("card1/buyerList")->count(), 2);
  tap("card2/buyBtn");
  EXPECT_EQ(takeTip(), texts(Word::notEnoughDiamonds));
  waitSeconds(3);
  EXPECT_FALSE(widget("card2/buyBtn").touchable());
  EXPECT_EQ(server.takeRequestCount(MessageType::DOUBLE_ELEVEN_ONE_BUY), 0);
}

TEST_F(FestivalTest, ANewPeriodOfTheGroupBuyStartsWithoutBuyers) {
  fill(*allTemplates::doubleElevenViewTwoTemplateList, {{4, {{STRENGTH_STONE, 1}}, {{5}}, {{90}}, {{50}}, NOW - 9, NOW + 2},
                                                        {5, {{CategoryType::SKILL_BOOK, 1}}, {{6}}, {{90}}, {{50}}, NOW + 5, NOW + 8}});
  open(groupBuy);
  // 5 buyers meet the threshold of 5. The entry for offer 4 has no match in the table.
  server.send(MessageType::DOUBLE_ELEVEN_TWO_INFO, {{{1, 1, 5}, {4, 1, 1}}});
  EXPECT_EQ(text("offer1/thresholdLabel"), texts("DoubleElevenViewTwo.text9"));
  tap("offer1/buyBtn");
  EXPECT_EQ(takeTip(), texts("DoubleElevenViewTwo.text7"));

  waitSeconds(2);
  EXPECT_EQ(text("timeCaption"), texts("DoubleElevenViewTwo.text11"));
  EXPECT_FALSE(widget("offer1/buyBtn").touchable());

  waitSeconds(3);
  EXPECT_EQ(text("offer1/countLabel"), "0/6");
  // The player's purchase belonged to period 4, so buying works again in period 5.
  tap("offer1/buyBtn");
  EXPECT_EQ(server.takeRequest(MessageType::DOUBLE_ELEVEN_TWO_BUY).value().periodId, 5);

  waitSeconds(3);
  EXPECT_EQ(text("timeCaption"), texts("DoubleElevenViewTwo.text12"));
}

TEST_F(FestivalTest, BuyersWhoAreSentJustBeforeTheirPeriodAreKept) {
  fill(*allTemplates::doubleElevenViewTwoTemplateList, {{4, {{STRENGTH_STONE, 1}}, {{5}}, {{90}}, {{50}}, NOW - 9, NOW + 3},
                                                        {5, {{CategoryType::SKILL_BOOK, 1}}, {{6}}, {{90}}, {{50}}, NOW + 3, NOW + 99}});
  open(groupBuy);
  waitSeconds(2);
  // This arrives about a second before the period starts at NOW + 3. Clearing the buyers at the
  // start must not drop it.
  server.send(MessageType::DOUBLE_ELEVEN_TWO_INFO, {{{1, 0, 2}}});
  waitSeconds(2);
  EXPECT_EQ(text("offer1/countLabel"), "2/6");
}

TEST_F(FestivalTest, EmptyTablesGivePagesThatSellNothing) {
  fill(*allTemplates::doubleElevenViewOneTemplateList, {});
  fill(*allTemplates::doubleElevenViewTwoTemplateList, {});
  fill(*allTemplates::doubleElevenViewThreeTemplateList, {});
  open(flashSale);
  EXPECT_FALSE(widget("card2/buyBtn").touchable());
  open(groupBuy);
  EXPECT_FALSE(widget("offer1/buyBtn").touchable());
  open(shop);
  EXPECT_FALSE(scene().find<Widget>("offer1/hitArea"));
}

TEST_F(FestivalTest, ARefusedCardIsTurnedFaceDownAgain) {
  open(cards);
  server.send(MessageType::DOUBLE_ELEVEN_FOUR_INFOR, {7, NOW + 6, {{STRENGTH_STONE, 1, 2}, {STRENGTH_STONE, 1, 13}}});
  // Requests made by opening the page are dropped, so that the one counted below comes from the
  // unanswered card.
  server.dropRequests(MessageType::DOUBLE_ELEVEN_FOUR_INFOR);
  tap("back1");
  EXPECT_EQ(server.takeRequestCount(MessageType::DOUBLE_ELEVEN_OPENCARD), 0) << "the first tap only starts the game";
  tap("back1");
  EXPECT_EQ(server.takeRequest(MessageType::DOUBLE_ELEVEN_OPENCARD).value().position, 1);
  EXPECT_FALSE(isFaceDown(1));

  // No answer comes, so the page asks for the hand again and turns card 1 back. Card 2 is face up
  // in the hand that the server sent and stays so.
  waitSeconds(3);
  EXPECT_EQ(server.takeRequestCount(MessageType::DOUBLE_ELEVEN_FOUR_INFOR), 1);
  EXPECT_TRUE(isFaceDown(1));
  EXPECT_FALSE(isFaceDown(2));

  selfInfo().moneyInfo.gold = CardHand::GOLD_PER_FLIP - 1;
  tap("back1");
  EXPECT_EQ(takeTip(), texts(Word::notEnoughDiamonds));
  EXPECT_TRUE(isFaceDown(1));

  // The gold is enough here, so only the end of the hand at NOW + 6 can stop the tap.
  selfInfo().moneyInfo.gold = CardHand::GOLD_PER_FLIP;
  waitSeconds(7);
  tap("back1");
  EXPECT_EQ(server.takeRequestCount(MessageType::DOUBLE_ELEVEN_OPENCARD), 0) << "the hand has ended, and its successor is not known yet";
}

TEST_F(FestivalTest, ATierIsNotOfferedWhilePaymentIsClosed) {
  fill(*allTemplates::doubleElevenSixTemplateList, {{1, 648, 11008, 300, {}}, {2, 0, 0, 300, {}}});
  globalData.isPay = false;
  open(tiers);
  // 900 / 648 = 1.389 gives 139%. Tier 2 has a price of 0, which must give 0% instead of a
  // division by zero.
  EXPECT_EQ(text("tier1/tierLabel"), texts("DoubleElevenSix.text9", 648, 900, "139%"));
  EXPECT_EQ(text("tier2/tierLabel"), texts("DoubleElevenSix.text9", 0, 900, "0%"));
  tap("tier1/payBtn");
  EXPECT_EQ(takeTip(), texts("common.btnlabel13"));
  EXPECT_FALSE(scene().find<Widget>("nomalBtn1"));
}

TEST_F(FestivalTest, AtMidnightTheOfferEndsAndRewardsCanBeClaimedAgain) {
  models::systemDateInfo->syncSystemDate(secondsSince1970(MIDNIGHT + DAY - 2));
  open(tiers);
  server.send(MessageType::DOUBLE12_RECHARGE_INFO, {{{1, {1}}}});
  EXPECT_FALSE(widget("tier1/claimBtn").touchable());
  waitSeconds(2);
  EXPECT_FALSE(widget("tier2/payBtn").touchable());
  tap("tier1/claimBtn");
  EXPECT_EQ(server.takeRequest(MessageType::DOUBLE12_RECHARGE_GET).value().tierId, 1);
  // A claim has to count for the day on which it is reported, not for the day on which the window
  // was opened.
  models::systemDateInfo->syncSystemDate(secondsSince1970(MIDNIGHT + 3 * DAY));  // days later, with the window still open
  server.send(MessageType::DOUBLE12_RECHARGE_INFO, {{{1, {1}}}});
  EXPECT_FALSE(widget("tier1/claimBtn").touchable());
}

TEST_F(FestivalTest, TheRankingIsRequestedEachTimeItsTabIsSelected) {
  constexpr int RANKING = 5;
  models::consumenGiftInfo->consumRank = true;
  setDay(4);
  open(Tab(RANKING));
  // open() has selected the ranking already and the first round selects it again, yet both
  // together may send only one request.
  for (int tab : {RANKING, int{flashSale}, RANKING}) {
    bus().dispatch(GlobalEventType::doubleElevenJump, tab);
    EXPECT_EQ(server.takeRequestCount(MessageType::CROSS_RECHARGE_RANK_INFO), tab == RANKING) << tab;
  }
}
