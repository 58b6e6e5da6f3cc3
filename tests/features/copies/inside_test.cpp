/*
 * Plays the server inside a dungeon and checks when the hero leaves, what the result windows show,
 * and how the prize wheel and the vote to enter end. Most tests enter a dungeon, send counts or
 * results and then let an exact number of frames or seconds pass, because the timers decide what
 * is sent. A request that must not go out is checked as carefully as one that must, since a late
 * one could hit the next dungeon.
 */
#include "data/static/copies/copy_template.h"
#include "protocol/copy_vote.h"
#include "protocol/team.h"
#include "tests/features/copies/copy_screen.h"
#include "tests/support/game_data.h"
#include "tests/support/items.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/leave_role.h"

struct InsideCopyTest : CopyScreenTest {};

TEST_F(InsideCopyTest, TheHeroLeavesSomeTimeAfterTheLastMonster) {
  struct Case {
    int copyId, frames;
    bool beginsAnew;
  };
  for (auto [copyId, frames, beginsAnew] : {Case{CopyId::MATERIAL, 301, true}, {CopyId::XM_FIRST, 200, false}}) {
    enterCopy(copyId);
    // Zero of zero is not a victory; taken for one, it would start the wait for leaving too early.
    sendMonsterCount(0, 0);  // before the first monster has appeared
    app().runFrames(100);
    sendMonsterCount(3, 4);
    app().runFrames(frames);
    // The label counts the beaten monsters: 4 - 3 = 1.
    EXPECT_EQ(text("monster_label"), "1/4");
    EXPECT_EQ(takeQuitCount(), 0) << copyId;

    sendMonsterCount(0, 4);
    app().runFrames(50);
    sendMonsterCount(0, 4);
    // The victory is reported twice, 50 frames apart. In the first dungeon the second report
    // restarts the wait, so the full 301 frames follow it. In the other the wait runs on, and 50 +
    // 149 + 1 makes the 200 frames since the first report.
    app().runFrames(frames - 1 - (beginsAnew ? 0 : 50));
    EXPECT_EQ(takeQuitCount(), 0) << copyId;
    app().runFrames(1);
    EXPECT_EQ(takeQuitCount(), 1) << copyId;
  }
}

TEST_F(InsideCopyTest, TheResultCountsPursesAsCopper) {
  enterCopy(CopyId::QIN_QI_LINGJING);
  // Six entries, of which only the first five are considered. The cut comes before entries without
  // a cell are dropped, otherwise the last potion would move up and make a fourth cell.
  std::vector<GoodsCount> goods{{SMALL_PURSE, 2}, {POTION, 1}, {404, 1}, {POTION, 2}, {POTION, 3}, {POTION, 4}};
  server.send(MessageType::COPY_DEFENCEDAWARD, {CopyId::QIN_QI_LINGJING, 1, 100, 70, goods});
  EXPECT_EQ(text("txtV2"), "300");
  EXPECT_EQ(widget("itemArea").children().size(), 3u);  // two of the first five get no cell: the purse and the unknown item
  app().runFrames(62);
  EXPECT_EQ(text("quitBtn"), "确定4");
  auto proposal = Alert::tell("may I?");
  runSeconds(10);
  EXPECT_EQ(text("quitBtn"), "确定4") << "the countdown waits while a question covers the result";
  proposal->dispose();
  EXPECT_TRUE(app().runUntil([&] { return !has("quitBtn"); }));
}

TEST_F(InsideCopyTest, TheExpeditionPaysTheCopperOfTheBeatenBoss) {
  constexpr int SECOND_BOSS = 50202;
  // Sent directly because the boss has to be named here; enterCopy would repeat the dungeon's id
  // in its place.
  server.send(MessageType::ENTER_COPY, {{CopyId::EXPEDITION, 1, SECOND_BOSS}});
  bus().dispatch(GlobalEventType::copy_result, CopyId::EXPEDITION);
  auto* mission = allTemplates::copyMissionTemplateList->getTemplate(SECOND_BOSS);
  EXPECT_EQ(text("txtTime"), std::to_string(mission->getRewardItems()[1].count));
}

TEST_F(InsideCopyTest, TheMineSweeperHasItsOwnCountersAndReward) {
  enterCopy(CopyId::MINESWEEPER);
  server.send(MessageType::MINE_SWEEP_INFO, {200, 30, 90, 4});
  EXPECT_EQ(text("count_label1"), "200");
  EXPECT_EQ(text("num_label4"), "4");
  // Even an empty result has to open the window, or the hero would have no button to leave with.
  server.send(MessageType::MINE_SWEEP_RESULT_INFO, {});
  EXPECT_TRUE(has("quitBtn"));
}

TEST_F(InsideCopyTest, TheFirstVictoryOverADemonAlsoShowsTheFirstAward) {
  auto awardsAfter = [&](int best) {
    // The best result before entering decides whether this victory is the first. The same message
    // after entering reports the new best and must not hide the first award.
    server.send(MessageType::COPY_MAXMISSION, {CopyId::XM_FIRST, best, 0});
    enterCopy(CopyId::XM_FIRST);
    server.send(MessageType::COPY_MAXMISSION, {CopyId::XM_FIRST, 2, 2});
    bus().dispatch(GlobalEventType::copy_result, CopyId::XM_FIRST);
    size_t count = widget("itemArea").children().size();
    // Lets the window close by its own countdown, so the next call starts without it. C++ does not
    // fix which of the two calls below runs first, so neither may depend on the other.
    runSeconds(6);
    return count;
  };
  EXPECT_GT(awardsAfter(0), awardsAfter(2));
}

TEST_F(InsideCopyTest, ALostConnectionClosesEverythingWithoutARequest) {
  enterCopy(CopyId::QIN_QI_LINGJING);
  // From here on several timers run at once: the wait for leaving, the result, the turning wheel
  // and the vote.
  sendMonsterCount(0, 1);
  bus().dispatch(GlobalEventType::copy_result, CopyId::MATERIAL);
  server.send(MessageType::COPY_ZHUANGPAN, {CopyId::EXPEDITION});
  tap("roll_btn");
  server.send(MessageType::COPY_ENTER_APPLY, {});
  leaveRole();
  // Long enough for the vote to run out, which would normally send a refusal. Nothing may be sent
  // after the role has been left.
  runSeconds(31);
  for (auto* screen : {"monster_label", "quitBtn", "roll_btn", "btnOk", "copyTab1"}) EXPECT_FALSE(has(screen)) << screen;
  EXPECT_EQ(takeQuitCount(), 0);
  EXPECT_EQ(server.takeRequestCount(MessageType::COPY_ZHUANGPAN), 0);
  EXPECT_EQ(server.takeRequestCount(MessageType::COPY_ENTER_AGREE), 0);
}

TEST_F(InsideCopyTest, TheWheelStopsOnThePrizeIfItIsShown) {
  constexpr BaseCareer OTHER_CAREER{2};
  constexpr int PRIZE = LARGE_POTION;
  // The first prize is meant for another career, so the light goes to the third entry. The great
  // potion is the seventh entry, but the wheel has only six slots.
  fill(*allTemplates::copyPlateTemplateList,
       {{1, "", {{PRIZE, 1, 0, OTHER_CAREER}, {POTION}, {PRIZE}, {POTION}, {PRIZE}, {POTION}, {GREAT_POTION}}}});
  struct Case {
    int copyId, itemId, frames;
  };
  // Without a matching slot, or without a row for the dungeon as with 2, the wheel stops on slot
  // 6.
  for (auto [copyId, itemId, frames] : {Case{1, PRIZE, 300}, {1, GREAT_POTION, 216}, {2, PRIZE, 216}}) {
    server.send(MessageType::COPY_ZHUANGPAN, {copyId, itemId});
    app().runFrames(1);
    finger.tap(widget("roll_btn"));
    // Just before the end the light already rests on its slot, but the prize is not yet requested
    // and the hero has not left.
    app().runFrames(frames - 4);
    EXPECT_EQ(widget("select_light").position(), widget(frames == 300 ? "slot3" : "slot6").position());
    EXPECT_EQ(takeQuitCount(), 0);
    app().runFrames(5);
    EXPECT_EQ(server.takeRequestCount(MessageType::COPY_ZHUANGPAN), 1) << itemId;
    EXPECT_EQ(takeQuitCount(), 1) << itemId;
    EXPECT_FALSE(has("roll_btn"));
  }
}

TEST_F(InsideCopyTest, TheWheelKeepsItsPrizeWhenTheServerEndsTheDungeon) {
  enterCopy(CopyId::EXPEDITION);
  server.send(MessageType::COPY_ZHUANGPAN, {CopyId::EXPEDITION});
  runSeconds(30);
  EXPECT_EQ(server.takeRequestCount(MessageType::COPY_ZHUANGPAN), 0);
  EXPECT_EQ(takeQuitCount(), 0);
  // One second is left, so the wheel is still open and untouched when the server ends the dungeon.
  EXPECT_EQ(text("time_label"), "1");
  server.send(MessageType::QUIT_COPY, {CopyId::EXPEDITION});
  enterCopy(CopyId::EXPEDITION);
  tap("quit_btn");
  // The prize is still claimed, but without the usual request to leave, which would now throw the
  // hero out of the new dungeon.
  EXPECT_EQ(server.takeRequestCount(MessageType::COPY_ZHUANGPAN), 1);
  EXPECT_EQ(takeQuitCount(), 0) << "the hero has entered again";
}

TEST_F(InsideCopyTest, AVoteEndsByEntryOrByItsClock) {
  CopyEnterApply vote{.copyId = CopyId::DEFENED, .stage = 1, .leaderNick = "青禾", .members = {{1, "沈听澜"}, {1, "白露"}, {1, "南风"}}};
  finger.hasTapGuard = true;
  server.send(MessageType::COPY_ENTER_APPLY, vote);
  finger.tap(widget("btnCancel"));
  finger.hasTapGuard = false;
  EXPECT_EQ(server.takeRequestCount(MessageType::COPY_ENTER_AGREE), 0) << "a touch right after opening was meant for something else";
  // Members are told apart by server and name together, so this refusal must neither change the
  // first member's state nor end the vote.
  server.send(MessageType::COPY_ENTER_AGREE, {CopyVote::refuses, {2, "沈听澜"}});  // same name, another server
  server.send(MessageType::COPY_ENTER_AGREE, {CopyVote::agrees, {1, "白露"}});
  EXPECT_EQ(text("txtState2"), "等待中");
  EXPECT_EQ(text("txtState3"), "已同意");
  tap("btnOk");
  EXPECT_EQ(server.takeRequest(MessageType::COPY_ENTER_AGREE)->answer, CopyVote::agrees);
  // Entering the dungeon that was voted on closes the window without another answer.
  server.send(MessageType::COPY_ENTER_IN, {CopyId::DEFENED, 1, 1});
  EXPECT_FALSE(has("btnOk"));

  server.send(MessageType::COPY_ENTER_APPLY, vote);
  runSeconds(31);
  // When the clock runs out the vote refuses for the player, exactly once.
  EXPECT_EQ(server.takeRequest(MessageType::COPY_ENTER_AGREE)->answer, CopyVote::refuses);
  EXPECT_EQ(server.takeRequestCount(MessageType::COPY_ENTER_AGREE), 0);
}

TEST_F(InsideCopyTest, AVoteEndsWhenItsLeaderCannotCome) {
  struct Case {
    std::function<void()> happens;
    int refusals;
  };
  auto lead = [&](int64_t leaderId) { server.send(MessageType::TEAM_UPDATE, {.teamId = 1, .leaderId = leaderId}); };
  // A new leader or entry into a different dungeon makes the player's side send a refusal. If the
  // leader himself refuses, the vote is over already and no answer is due.
  for (auto& [happens, refusals] : {Case{[&] { lead(78); }, 1},
                                    {[&] { server.send(MessageType::COPY_ENTER_IN, {CopyId::CHAOS, 1, 1}); }, 1},
                                    {[&] { server.send(MessageType::COPY_ENTER_AGREE, {CopyVote::refuses, {1, "青禾"}}); }, 0}}) {
    // Puts the old leader back, since the first case has replaced him.
    lead(77);
    server.send(MessageType::COPY_ENTER_APPLY, {.copyId = CopyId::DEFENED, .stage = 1, .leaderNick = "青禾", .members = {{1, "沈听澜"}}});
    EXPECT_TRUE(has("btnOk"));
    happens();
    EXPECT_FALSE(has("btnOk"));
    EXPECT_EQ(server.takeRequestCount(MessageType::COPY_ENTER_AGREE), refusals);
  }
}

TEST_F(InsideCopyTest, TheWalkEndsWithTheDungeon) {
  enterCopy(CopyId::MIJING);
  selfOnMap()->setPath({{900, 700}, {1400, 700}});
  server.send(MessageType::QUIT_COPY, {CopyId::MIJING});
  // Steps sent before the dungeon ended are legitimate, so they are removed and only later ones
  // count.
  server.dropRequests(MessageType::PLAYER_MOVE_STEP);
  runSeconds(1);
  EXPECT_EQ(server.takeRequestCount(MessageType::PLAYER_MOVE_STEP), 0);
}
