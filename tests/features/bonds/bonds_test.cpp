/*
 * Checks the windows around marriage, oaths, flower presents and rankings by playing the server: a
 * test sends a message or dispatches a scene event, taps, and then reads labels, tips or the
 * request that came back. BondsTest installs net and world besides the bonds, and its setBondLevel
 * stands for the server's message about the marriage. Several tests depend on order, because a
 * message that arrives while a window is open must neither replace it nor lose the player's
 * choice.
 */
#include "core/events/bonds.h"

#include "core/events/leaderboards.h"
#include "core/events/scene.h"
#include "core/global_data.h"
#include "data/model/people/friend_list.h"
#include "data/model/people/oath_info.h"
#include "data/model/system_date_info.h"
#include "data/model/tasks/tutorial_info.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/people/bond_templates.h"
#include "features/bonds/install.h"
#include "hud/copies/team_seats.h"
#include "net/install.h"
#include "protocol/bonds.h"
#include "protocol/cross_rank.h"
#include "protocol/friends.h"
#include "tests/support/belongings.h"
#include "tests/support/self_state.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/no_alert_utils.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "world/install.h"

struct BondsTest : BelongingsTest {
  BondsTest() : BelongingsTest({installNet, installWorld, installBonds}) {}
  void setBondLevel(int level) { server.send(MessageType::MARRY_INFOUPDATE, {7, "白露", 1, level}); }
};

TEST_F(BondsTest, TheWheelShowsTheStageAndTheCostOfEachLevel) {
  openPage(PanelTab::lirevan);
  struct Case {
    int level;
    const char *stage, *cost;
  };
  // The pairs 39 and 40 hold the step from stage 0 to 1. The levels -5 and 9999 lie outside the
  // table and must read like its two ends: the lowest cost of 10, and the words for the highest
  // level that 300 shows as well.
  for (auto [level, stage, cost] : {Case{-5, "0", "/10"},
                                    {39, "0", "/400"},
                                    {40, "1", "/410"},
                                    {250, "8", "/3765"},
                                    {270, "8", "/5420"},
                                    {300, "9", "最高等级"},
                                    {9999, "9", "最高等级"}}) {
    setBondLevel(level);
    EXPECT_EQ(text("stage_label"), stage) << level;
    EXPECT_TRUE(text("tipsLabel").ends_with(cost)) << level;
  }
  setBondLevel(10);
  EXPECT_EQ(text("fightValue"), "1380");
  EXPECT_EQ(text("plus_label1"), "550");
  // The costs above fit ten more for each level up to 40, which makes 110 at level 10. So 109 is
  // one short, and the button answers with a tip.
  selfInfo().updateQinmidu(109);
  tap("atrrLayer/getBtn");
  EXPECT_EQ(takeTip(), texts("LirevanPanel.text15"));
}

TEST_F(BondsTest, AnItemUpdateKeepsTheSelectedAccessory) {
  setBondLevel(200);
  bus().dispatch(GlobalEventType::scene_showPeiShiPanel);
  server.send(MessageType::PEISHI_UPDATE, {{{1, 1}}});
  tap("slot2");
  // The name is read from the screen before the item update, so the test does not depend on the
  // table's wording. A refresh that went back to the first slot would change it.
  std::string chosen = text("details/name_label");
  putGoods({.templateId = 101, .position = 40});
  EXPECT_EQ(text("details/name_label"), chosen);
}

TEST_F(BondsTest, TheFirstOfTwoProposalsStaysUntilItIsAnswered) {
  server.send(MessageType::MARRY_REPLEY, {7, 9, "甲"});
  server.send(MessageType::MARRY_REPLEY, {8, 1, "乙"});
  setBondLevel(0);  // the player has married somebody else in the meantime
  // Closing the window counts as a refusal, and the answer must name user 7. The second proposal,
  // from user 8, may not have taken the place of the first.
  tap("closeBtn");
  auto answer = server.takeRequest(MessageType::MARRY_REPLEY).value();
  EXPECT_EQ(answer.userId, 7);
  EXPECT_FALSE(answer.accept);
}

TEST_F(BondsTest, AcceptingAProposalDoesNotCloseALobbyWithFriends) {
  auto screen = make<View>("chaosPanel");
  TeamSeats lobby(*screen, {});
  for (size_t seated : {2u, 1u}) {
    std::vector<SeatedPlayer> players{{.userId = 1, .pos = 1}, {.userId = 2, .pos = 2}};
    // The list is cut to its first entry in the second round, which leaves the player alone in the
    // lobby. With two seated the window must outlive the accepted proposal; with one it closes.
    players.resize(seated);
    lobby.updatePlayerInfo(players);
    openPage(PanelTab::lirevan);
    server.send(MessageType::MARRY_REPLEY, {7, 1, "甲"});
    tap("acceptBtn");
    EXPECT_EQ(globalManager.uiPanelContainer->getTabCount() > 0, seated == 2);
  }
}

TEST_F(BondsTest, AnOathThatIsNotAnsweredIsRefused) {
  server.send(MessageType::OATH_REPLAY, {7, "甲", Career{1}, 8, "乙", Career{3}, 99, 3, "三友"});
  // The time limit lies between 14 and 17 seconds: nothing is sent before it, and the refusal goes
  // out without a tap. It has to carry the seat 3 from the question.
  runSeconds(14);
  EXPECT_FALSE(server.takeRequest(MessageType::OATH_REPLAY));
  runSeconds(3);
  auto answer = server.takeRequest(MessageType::OATH_REPLAY).value();
  EXPECT_FALSE(answer.accept);
  EXPECT_EQ(answer.seat, 3);
}

TEST_F(BondsTest, FruitsRipenWithTheContributionsOfTheThreeSeats) {
  server.send(MessageType::TAOYUAN_INFO, {{{1, Career{1}, 700}, {3, Career{1}, 500}, {4, Career{1}, 5000}}, {1, 2}});
  // The first and third seat give 700 + 500 = 1200, which is enough for fruit 3. Fruits 1 and 2
  // are in the message's second list and cannot be taken again. The 5000 of the fourth entry must
  // not count, or later fruits would ripen too.
  for (int fruit = 1; fruit <= 5; ++fruit) EXPECT_EQ(models::oathInfo->isCanGetAward(fruit), fruit == 3) << fruit;
}

TEST_F(BondsTest, ARankingRequestsFreshDataAndShowsThePlayersNewValue) {
  CrossRank reply{CrossRank::flowers, 250, 30, 2, {{.rank = 1, .value = 99, .name = "甲"}}};
  // This reply arrives before the panel opens. The panel must still ask for page 1 instead of
  // being content with the data it has.
  server.send(MessageType::CROSS_RECHARGE_RANK_INFO, reply);
  bus().dispatch(GlobalEventType::scene_showFlowerRankPanel);
  EXPECT_EQ(server.takeRequest(MessageType::CROSS_RECHARGE_RANK_INFO).value().page, 1);
  server.send(MessageType::CROSS_RECHARGE_RANK_INFO, reply);
  // A reply about the fireworks must leave the flower panel alone, so its value of 5000 may not
  // appear in the player's row.
  server.send(MessageType::CROSS_RECHARGE_RANK_INFO, {CrossRank::fireworks, 1, 5000, 1, {}});
  selfInfo().updateCharm(20);
  EXPECT_EQ(text("myRankLabel"), "200+");
  // The 20 points of charm are added to the 30 that the server reported, without waiting for a new
  // reply. The place 250 is shown only as 200+.
  EXPECT_EQ(text("own/meiliLabel"), "50");
  EXPECT_EQ(server.takeRequestCount(MessageType::CROSS_RECHARGE_RANK_INFO), 1)
      << "requested again, because the present may have changed the places";
  server.send(MessageType::CROSS_RECHARGE_RANK_INFO, {CrossRank::flowers, 7, 50, 2, {{.rank = 7, .value = 50, .name = "乙"}}});
  EXPECT_FALSE(widget("emptyLabel").enabled()) << "there are entries, although the player's own place is on the second page";
}

TEST_F(BondsTest, TwoQuickTapsSendOnePresentWithOneTip) {
  constexpr int FRIEND = 7, PURSE = 1000;
  models::friendList->updateFriend({.userId = FRIEND, .nick = "白露", .state = FriendRecord::isFriend, .online = 1});
  selfInfo().moneyInfo.gold = PURSE;
  models::systemDateInfo->syncSystemDate(1'700'000'000);
  // This switches off the question before paying with gold, so that the first tap on the button
  // sends the present at once.
  NoAlertUtils::setNotShow(NoAlertUtils::SEND_FLOWER, {PayType::GOLD, PURSE});
  bus().dispatch(GlobalEventType::scene_showSendFlowerPanel, FRIEND);
  // The first tap brings the tip, the second brings none. Together with the single request this
  // shows that the second tap is dropped silently.
  for (auto words : {texts("SendFlowerPanel.text2"), std::string()}) {
    tap("goBtn");
    EXPECT_EQ(takeTip(), words);
  }
  EXPECT_EQ(server.takeRequestCount(MessageType::SEND_FLOWER), 1);
}

TEST_F(BondsTest, TheReducedPriceOfTheBestFlowersEndsWithTheSeason) {
  bus().dispatch(GlobalEventType::scene_showSendFlowerPanel, 7);
  // The panel is already open when the season changes, so price and icon have to follow the update
  // both ways: 999 during the season, 1314 after it.
  models::consumenGiftInfo->updateShow({{{ConsumenGiftShow::flowerRank, true}}});
  EXPECT_EQ(text("price3/label"), "999");
  EXPECT_TRUE(widget("discountIcon").enabled());
  models::consumenGiftInfo->updateShow({{{ConsumenGiftShow::flowerRank, false}}});
  EXPECT_EQ(text("price3/label"), "1314");
  EXPECT_FALSE(widget("discountIcon").enabled());
}

TEST_F(BondsTest, OnePresentOfAKindIsShownAtATimeAndNoneDuringAFightOrATutorial) {
  SelfState state;
  // Waits 30 frames before looking, because the next present in the queue need not open in the
  // same frame in which the last obstacle went away.
  auto isPresentOpen = [this] {
    app().runFrames(30);
    return has("huiKuiBtn");
  };
  state.setServerState(RoleState::fighting);
  // Four presents lead to three windows. The second one from giver 7 gets no window of its own,
  // and the firework from 9 comes after the flowers from 8.
  for (int giver : {7, 7, 8}) server.send(MessageType::RECEIVE_FLOWER, {giver, PresentGoods::FLOWERS[0], "甲"});
  server.send(MessageType::SEND_YANHUA, {9, PresentGoods::FIREWORKS[0], "乙"});
  EXPECT_FALSE(isPresentOpen());
  state.setServerState(RoleState::common);
  models::tutorialInfo->isClickGuideShown = true;
  EXPECT_FALSE(isPresentOpen()) << "it would cover the button that the tutorial points at";
  models::tutorialInfo->isClickGuideShown = false;
  EXPECT_TRUE(isPresentOpen());
  // The button opens the choice of a present in return. The queue has to wait for that window too,
  // and goes on after it is closed.
  tap("huiKuiBtn");
  EXPECT_FALSE(isPresentOpen()) << "the player is choosing a present for the first giver";
  tap("closeBtn");
  for (auto present : {"the flowers from the second giver", "the firework"}) {
    EXPECT_TRUE(isPresentOpen()) << present;
    tap("closeBtn");
  }
  EXPECT_FALSE(isPresentOpen());
}

TEST_F(BondsTest, ANewPresentIgnoresATapThatWasMeantForSomethingElse) {
  finger.tap(Point{5, 5});
  server.send(MessageType::RECEIVE_FLOWER, {7, PresentGoods::FLOWERS[0], "甲"});
  // The guard is off unless a test sets it, since the other tests tap windows right after they
  // open. With it on, a tap that follows so soon after the one at (5, 5) must not reach the new
  // window's button.
  finger.hasTapGuard = true;
  finger.tap(widget("closeBtn"));
  EXPECT_TRUE(has("closeBtn"));
}

TEST_F(BondsTest, FireworksReplaceTheShowerOfFlowersAndEnd) {
  // Looks in the tip layer alone, where the sky shows are drawn, and needs no page to be open.
  auto shows = [](const char* name) { return layers().tipContainer->find(name) != nullptr; };
  bus().dispatch(GlobalEventType::scene_flyflower, SkyShow::oathFlowers);
  EXPECT_TRUE(shows("flowerShow"));
  bus().dispatch(GlobalEventType::scene_flyflower, SkyShow::greatFirework);
  bus().dispatch(GlobalEventType::scene_flyflower, SkyShow::smallFirework);  // the great firework goes on
  EXPECT_FALSE(shows("flowerShow"));
  runSeconds(5);
  EXPECT_TRUE(shows("fireworkBurst")) << "the small firework would be over";
  // The five seconds above prove that the small firework did not cut the great one short. This
  // line proves that the great one ends by itself and does not stay on the screen.
  EXPECT_TRUE(app().runUntil([&] { return !shows("fireworkBurst"); }));
}
