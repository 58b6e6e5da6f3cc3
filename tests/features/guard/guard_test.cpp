/*
 * These tests drive the guard dungeon's queue, team room, invitations and helper calls through the
 * user interface. The fixture sets the server clock to noon and opens the page. A test then pushes
 * server messages or taps named widgets, and judges the client by the requests it sent and the
 * widgets it shows. Counting requests consumes them, so each later count covers only what was sent
 * since the previous one.
 */
#include "protocol/guard.h"

#include "core/events/copies.h"
#include "data/model/system_date_info.h"
#include "data/static/copies/copy_id.h"
#include "features/guard/install.h"
#include "hud/copies/copy_pages.h"
#include "tests/hud/fake_world.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/kit/windows/ui_panel_container.h"

struct GuardTest : ScreenTest {
  // With the 8 hours of the time zone added this is 1700006400, exactly 19676 days, so an added
  // second is a second of the local day.
  static constexpr int MIDNIGHT = 1699977600;  // server time in seconds of a midnight in time zone 8
  FakeWorld world{60};
  FakeServer& server = world.server;
  Ref<View> page;
  GuardTest() : ScreenTest({installNet, installWorld, installHud, installGuard}) {
    models::systemDateInfo->setTimeZone(8);
    // Noon lies outside the closed hours; otherwise the tests that tap teamEnter would be refused.
    setTimeOfDay(12 * 3600);
    openPage();
  }
  void openPage() {
    page = copyPages().all().at(CopyPage::guard).build();
    inMiddleOf (&ContainerManager::panelContainer)(*page);
  }
  void setTimeOfDay(int second) { models::systemDateInfo->syncSystemDate(MIDNIGHT + second); }
};

TEST_F(GuardTest, TheDungeonIsClosedFromOneToTenInTheMorning) {
  // Both bounds belong to the closed time: 3600 is 1:00:00 and 36000 is 10:00:00, while one second
  // before or after them a request goes out.
  for (auto [second, open] : {std::pair{3599, 1}, {3600, 0}, {36000, 0}, {36001, 1}}) {
    setTimeOfDay(second);
    tap("teamEnter");
    EXPECT_EQ(server.takeRequestCount(MessageType::COPY_TEAM_MATCH), open) << second;
    // Leaves the queue again, so that the next case starts from the page.
    if (open) tap("canelBtn");
  }
}

TEST_F(GuardTest, ClosingThePageLeavesTheQueueUnlessItHasLedIntoTheDungeon) {
  tap("teamEnter");
  page->dispose();
  EXPECT_EQ(server.takeRequestCount(MessageType::COPY_TEAM_QUIT), 1);
  openPage();
  tap("teamEnter");
  // The entry must arrive before the page is disposed, because only then does closing no longer
  // mean quitting the queue.
  server.send(MessageType::COPY_ENTER_IN, {CopyId::DEFENED, 1, CopyId::DEFENED});
  page->dispose();
  EXPECT_FALSE(has("canelBtn"));
  EXPECT_EQ(server.takeRequestCount(MessageType::COPY_TEAM_QUIT), 0);
}

TEST_F(GuardTest, ARefusedInvitationFreesNoTakenSeatAndADismissedPlayerLeavesWithoutARequest) {
  tap("singlerEnter");
  server.send(MessageType::SH_TEAM_INFO,
              {{{8, 1, Career{1}, 10, "青禾"}, {FakeWorld::SELF, 2, Career{1}, 10, "沈听澜"}, {9, 7, Career{1}, 10, "南风"}}});
  // Seat 2 is the player's own, so this refusal must not clear the name there.
  server.send(MessageType::SH_INVITE_REPLY, {GuardRoomResult::refused, 2});
  server.send(MessageType::SH_QUIT_TEAM, TeamSeat{9});
  EXPECT_EQ(text("item2/nameLabel"), "沈听澜");
  EXPECT_EQ(text("item3/nameLabel"), "");
  server.send(MessageType::SH_KICK_TEAM, TeamSeat{2});
  EXPECT_FALSE(has("MatchingBtn"));
  EXPECT_EQ(server.takeRequestCount(MessageType::SH_QUIT_TEAM), 0);
}

TEST_F(GuardTest, AnUnansweredInvitationIsRefused) {
  server.send(MessageType::SH_INVITE_REQUEST, {8, 3, "青禾"});
  runSeconds(6);
  auto reply = server.takeRequest(MessageType::SH_INVITE_REPLY).value();
  EXPECT_EQ(std::tuple(reply.inviterId, reply.answer, reply.seat), std::tuple(8, SeatAnswer::refuse, 3));
}

TEST_F(GuardTest, AnInvitationStaysAtAPersonAndGoesWithTheMap) {
  server.send(MessageType::SH_INVITE_REQUEST, {8, 3, "青禾"});
  // This event leaves the invitation open, whereas the map change below removes it without any
  // reply.
  bus().dispatch(GlobalEventType::scene_closeOtherPanel);
  EXPECT_TRUE(has("nomalBtn1"));
  world.enterMap(FakeWorld::TOWN);
  EXPECT_FALSE(has("nomalBtn1"));
  EXPECT_EQ(server.takeRequestCount(MessageType::SH_INVITE_REPLY), 0);
}

TEST_F(GuardTest, AHelperIsCalledOnlyWithEnoughPointsAndRoom) {
  server.send(MessageType::COPY_ENTER_IN, {CopyId::DEFENED, 1, CopyId::DEFENED});
  page->dispose();
  world.enterMap(FakeWorld::FIELD);
  tap("callBtn");
  tap("item2Image");
  struct Case {
    int score, star;
    size_t called;
    int calls, upgrades;
  };
  // 119 points are one short of a call but enough for an upgrade. 120 points with four helpers
  // called allow both. Five helpers block the call and star 6 the upgrade. Star 0 blocks both in
  // spite of 999 points.
  for (auto [score, star, called, calls, upgrades] : {Case{119, 1, 0, 0, 1}, {120, 1, 4, 1, 1}, {999, 6, 5, 0, 0}, {999, 0, 0, 0, 0}}) {
    server.send(MessageType::COPY_NPCHPUPDATE, {100, {}, score});
    server.send(MessageType::COPY_NPCCALLLIST, {{{GuardKind::attacker, star}}});
    server.send(MessageType::COPY_NPCCALLEDLIST, {std::vector(called, GuardKind::defender)});
    tap("call_btn");
    tap("ok_btn");
    EXPECT_EQ(server.takeRequestCount(MessageType::COPY_NPCCALL), calls) << score << " " << star;
    EXPECT_EQ(server.takeRequestCount(MessageType::COPY_NPCUPDATE), upgrades) << score << " " << star;
  }
}
