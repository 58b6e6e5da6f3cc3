/*
 * Plays the dungeon pages as a player would: the tests set the player's data or send server
 * messages, open a page or window, tap widgets by name, and compare what is shown or which
 * requests reached the fake server. Taking a request removes it, so a loop can check its cases one
 * after another. The damage board is built directly, without a page, and the last test draws
 * rarely seen windows into one picture.
 */
#include "core/events/player.h"
#include "core/events/scene.h"
#include "data/model/server_clock.h"
#include "engine/scene/scroll.h"
#include "hud/copies/combo_kill_view.h"
#include "hud/copies/damage_board.h"
#include "hud/copies/timed_sweep_panels.h"
#include "protocol/copy_vote.h"
#include "tests/features/copies/copy_screen.h"
#include "tests/support/items.h"
#include "ui/kit/windows/ui_panel_container.h"

struct CopyPagesTest : CopyScreenTest {
  // Positions count from 1, so 1 becomes CopyId::EXPEDITION and 14 becomes EXPEDITION + 13. A 0
  // stays 0 and stands for no mission.
  void sendExpedition(int best, int today, int chapter) {
    auto mission = [](int position) { return position ? CopyId::EXPEDITION + position - 1 : 0; };
    server.send(MessageType::COPY_MISSION_RESET, {{CopyId::EXPEDITION, mission(best), mission(today)}, chapter});
  }
};

TEST_F(CopyPagesTest, TheHubOpensTabsByLevelAndShowsTheLastSweep) {
  selfInfo().level = 44;
  openPage(CopyPage::expedition);
  EXPECT_FALSE(widget("copyTab4").enabled());
  selfInfo().level = 45;
  // The field was assigned directly, so the event is dispatched by hand to make the open page look
  // at the level again.
  selfInfo().dispatch(GlobalEventType::playerInfo_level);
  tap("copyTab4");
  EXPECT_TRUE(has("enter_Continue"));
  EXPECT_FALSE(has("fightBtn"));

  server.send(MessageType::COPY_SD_ENTRUST, {{{{POTION, 1}}}});
  // Twenty entries follow an answer with one. The list must hold 20 and not 21, because a new
  // answer replaces the last.
  server.send(MessageType::COPY_SD_ENTRUST, {std::vector<CopySdEntrust::Entry>(20, {{POTION, 1}})});
  app().runFrames(5);
  EXPECT_EQ(static_cast<ListView&>(widget("goodsList")).count(), 20);
  openPage(CopyPage::expedition);
  EXPECT_FALSE(has("goodsList"));
}

TEST_F(CopyPagesTest, TheExpeditionOffersTheNextBossOrTheChest) {
  struct Case {
    int today, chapter, fights, chest;
  };
  openPage(CopyPage::expedition);
  // At position 10 the chapter decides: 0 offers the chest of 10 and no fight, 1 offers the fight
  // and no chest. At 46 the chest stays on offer even for chapter 99.
  for (auto [today, chapter, fights, chest] :
       {Case{0, 0, 1, 0}, {14, 1, 14, 0}, {10, 0, 0, 10}, {10, 1, 10, 0}, {46, 4, 0, 46}, {46, 99, 0, 46}}) {
    sendExpedition(46, today, chapter);
    tap("fightBtn");
    // The fallback has choice 0, so a case that expects no fight passes when nothing was sent.
    EXPECT_EQ(server.takeRequest(MessageType::ENTER_COPY).value_or(EnterCopyRequest{0, 0}).choice, fights) << today;
    tap("chest");
    tap("claimBtn");
    EXPECT_EQ(server.takeRequest(MessageType::COPY_MISSION_AWARD_GET).value_or(CopyMissionAwardGetRequest{}).missionNumber, chest);
    if (auto* open = globalManager.uiClickContainer->top()) open->dispose();
  }
}

TEST_F(CopyPagesTest, TheExpeditionTellsFromWhichLevelABossCanBeFought) {
  selfInfo().level = 42;
  openPage(CopyPage::expedition);
  EXPECT_EQ(text("slot2/nameLabel"), "苍狼王");
  EXPECT_EQ(text("slot3/nameLabel"), "43级开启");
}

TEST_F(CopyPagesTest, ASweepIsPricedFromTheFirstBossAndShownWhenItIsAnswered) {
  selfInfo().vipLevel = 8;
  sendExpedition(6, 0, 0);
  openPage(CopyPage::expedition);
  // A best of 6 with nothing done today costs 10 gold, so 9 sends no request and 10 sends one.
  for (auto [gold, sent] : {std::pair{9, 0}, {10, 1}}) {
    selfInfo().moneyInfo.gold = gold;
    tap("sweepBtn");
    tap("nomalBtn1");
    EXPECT_EQ(server.takeRequestCount(MessageType::COPY_SD_ENTRUST), sent);
  }
  EXPECT_FALSE(widget("slot5/killedMark").enabled());
  EXPECT_TRUE(widget("sweepBtn").touchable());
  // This goes past the button and names another copy, so the refusal must come from the model
  // itself.
  models::copyInfo->sweep(CopyId::MIJING, {{CopyId::MIJING, 5}});
  EXPECT_EQ(server.takeRequestCount(MessageType::COPY_SD_ENTRUST), 0) << "a second sweep waits for the answer to the first";
  server.send(MessageType::COPY_SD_ENTRUST, {});
  EXPECT_TRUE(widget("slot5/killedMark").enabled());
  EXPECT_FALSE(widget("sweepBtn").touchable());
}

TEST_F(CopyPagesTest, ARaceCanBeChosenWhileItIsOpen) {
  models::copyInfo->lingjingInfo.lJHuaTime = serverTime() + 2;
  openPage(CopyPage::spiritRealm);
  bus().dispatch(GlobalEventType::select_lingjingBtn, 3);
  EXPECT_TRUE(widget("selectMark1").enabled());
  tap("choice4");
  tap("enterBtn");
  EXPECT_EQ(server.takeRequest(MessageType::SANDA_MATCHING)->copyId, CopyId::HUA_LINGJING);
  EXPECT_FALSE(widget("lockCover4").enabled());
  EXPECT_TRUE(app().runUntil([&] { return widget("lockCover4").enabled(); }));
}

TEST_F(CopyPagesTest, ATimedSweepRequestsTheChosenNumberAndCostsGoldToEndEarly) {
  auto& stack = *globalManager.uiClickContainer;
  struct Case {
    int maxCount;
    std::string_view steps;
    int sent;
  };
  // The count starts at the maximum and stops at 1. For a maximum of 3, "+-" gives 3 and then 2,
  // while "---+" gives 2, 1, 1 and then 2. A maximum of 0 cannot be raised.
  for (auto [maxCount, steps, sent] : {Case{3, "", 3}, {3, "+-", 2}, {3, "---+", 2}, {0, "+", 0}}) {
    stack.addItem(*make<SceneCopySweepPanel>(CopyId::EXPEDITION, CopyId::EXPEDITION, Rewards{}, maxCount));
    for (char step : steps) tap(step == '+' ? "add_btn" : "minus_btn");
    tap("sweepBtn");
    EXPECT_EQ(server.takeRequest(MessageType::COPY_SD_START).value_or(CopySdStartRequest{}).count, sent);
  }
  stack.addItem(*make<SceneCopySweepTimePanel>(CopyId::DUJIE, serverTime() + 200));
  // With 200 seconds left the price is 2 gold, so 1 is refused.
  for (auto [gold, sent] : {std::pair{1, 0}, {2, 1}}) {
    selfInfo().moneyInfo.gold = gold;
    tap("okBtn");
    if (has("nomalBtn1")) tap("nomalBtn1");
    EXPECT_EQ(server.takeRequestCount(MessageType::COPY_SD_FAST), sent);
  }
}

TEST_F(CopyPagesTest, TheDamageBoardShowsTheFirstPlacesAndThePlayersOwn) {
  auto list = make<ListView>();
  auto own = make<Widget>();
  DamageBoard board(*list, *own, {.rows = 20});
  std::vector<Damage> damages;
  // The player is 11th. Damage falls from 25 * 12345 = 308625, which the board cuts to 30.8万;
  // rounding would give 30.9.
  for (int rank = 1; rank <= 25; ++rank) damages.push_back({rank == 11 ? FakeWorld::SELF : 100 + rank, "侠客", (26 - rank) * 12345});
  board.setRanking(damages);
  EXPECT_EQ(list->count(), 20);
  EXPECT_EQ(list->item(0)->find<Widget>("attack_label")->text(), "30.8万");
  EXPECT_EQ(own->find<Widget>("rank_label")->text(), "10+");
  // Equal damage does not keep the order of the message: the player is sent first and placed
  // second.
  board.setRanking({{FakeWorld::SELF, "沈听澜", 9999}, {1, "青禾", 9999}});
  EXPECT_EQ(list->count(), 2);
  EXPECT_EQ(own->find<Widget>("rank_label")->text(), "2");
}

// Draws the screens that none of the dungeon pages opens, side by side.
TEST(CopyPicture, RareScreens) {
  checkScreenPicture("copy_rare", {installNet, installWorld, installHud, installCopies}, [] {
    loadTables();
    auto place = [](Ref<Widget> view, float x, float y) {
      view->scale(0.7f);
      view->position(x, y);
      layers().tipContainer->add(*view);
      return view;
    };
    bus().dispatch(GlobalEventType::playerInfo_enterCopyPanel,
                   {.copyId = CopyId::MATERIAL, .leaderNick = "青禾", .members = {{1, "白露"}}});
    place(make<SceneCopySweepPanel>(CopyId::EXPEDITION, CopyId::EXPEDITION, Rewards{{POTION}, {STRENGTH_STONE}}, 3), 0, 0);
    place(make<SceneCopySweepTimePanel>(CopyId::DUJIE, serverTime() + 200), 660, 0);
    place(make<ComboKillView>(), 880, 560);
    bus().dispatch(GlobalEventType::scene_comboKill, 105);
  });
}
