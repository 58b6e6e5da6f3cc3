/*
 * Plays the guard dungeon through the client's windows, while the scenarios reach into the sandbox
 * server to shorten or steer the fights. The ways in differ: the hero's own room, matching, a team
 * vote, or a room that another player opened. Each of them ends in waitForCopy(CopyId::DEFENED),
 * and from then on currentRun() is the server's side of the dungeon seen on the screen. Guests
 * take the part of other players and speak in protocol messages, so their messages and the hero's
 * taps have to come in the order the server expects.
 */
#include "protocol/guard.h"

#include "core/global_data.h"
#include "data/static/copies/copy_id.h"
#include "hud/copies/copy_pages.h"
#include "protocol/copy_vote.h"
#include "protocol/team.h"
#include "sandbox/bots/bots.h"
#include "sandbox/character/growth.h"
#include "sandbox/copies/copies.h"
#include "sandbox/sandbox.h"
#include "sandbox/team/teams.h"
#include "tour/kit/backstage.h"
#include "tour/kit/copies.h"
#include "tour/kit/stage.h"

namespace tour {

SCENARIO(guard_copy) {
  advanceClockTo(5);  // outside the usual hours, but on the trial server, the dungeon is always open
  openCopyPage(CopyPage::guard);
  waitSeconds(2);
  screenshot("page", "DefenedHeroContentPanel");
  tap("singlerEnter");
  waitFor("item2/inviteImg");
  // Round 0 invites a friend and sends him away again; inviteImg coming back shows that the seat
  // is free. Round 1 invites once more and breaks off with the seat taken, so the dungeon starts
  // with a filled seat.
  for (int round = 0; round < 2; ++round) {
    tap("item2/board");
    screenshot("friends", "chaosInvitePanel");
    tap(named("chaosInvitePanel") / named("inviteBtn")[0]);
    waitFor("item2/outBtn");
    if (round == 1) break;
    tap("item2/outBtn");
    confirm();
    waitFor("item2/inviteImg");
  }
  screenshot("room", "SHInvitePanel");
  tap("MatchingBtn");
  waitForCopy(CopyId::DEFENED);
  winUntil([] { return readNumber("numsLabel") >= 9; });
  tap("callBtn");
  tap("item1Image");
  tap("ok_btn");
  WAIT_UNTIL(readNumber("content2") == 140);
  tap("call_btn");
  screenshot("guards", "已召唤1个");
  tap("close_btn");
  screenshot("fight", "buff5");
  // This is set on the server's run, not reached by fighting. The result panel must show the same
  // 50 in txtMission.
  currentRun().leftCount = 50;
  winUntil([] { return isVisible("守护成功"); });
  confirm();
  screenshot("result", "copyOverView4");
  EXPECT_SOON_EQ(readNumber("txtMission"), 50);
  waitFor("DefenedHeroContentPanel");
  EXPECT_SOON_EQ(readNumber("numLabel"), 2);
}

SCENARIO(guard_alone, .server = Start::first) {
  // The hero grows on the server only. Logging in again loads the new state into the client before
  // the page is opened.
  server().world.growth.raiseTo(heroOnServer().hero, 50);
  relogin();
  openCopyPage(CopyPage::guard);
  tap("singlerEnter");
  tap("MatchingBtn");
  waitForCopy(CopyId::DEFENED);
  // Nothing on the server is changed here to help the hero, unlike in the scenarios that set
  // leftCount or endsAt. The success message has to be earned by the fight itself.
  fightUntil([] { return isVisible("守护成功"); }, 600);
}

SCENARIO(guard_match) {
  openCopyPage(CopyPage::guard);
  tap("teamEnter");
  screenshot("waiting", "DefencedHeroMarchingPanel");
  waitForCopy(CopyId::DEFENED);
  EXPECT_SOON_EQ(currentRun().zone.players.size(), 3u);
  currentRun().leftCount = 50;
  // The hero is struck down first and then the end of the run is moved to 3 after the server's
  // present time. The run must still count as won although the hero is down. The monster is the
  // one with the highest key, so the zone must not be empty.
  knockDown(currentRun().zone.monsters.rbegin()->second, heroOnServer());
  currentRun().endsAt = server().world.now() + 3;
  WAIT_UNTIL(currentRun().state == sandbox::Run::won);
  waitFor("守护成功");
  confirm();
  waitForEndOfCopy();
  tap("btnGet");

  // The hero joins a team, whose members vote before they enter the dungeon.
  auto& world = server().world;
  world.feature<sandbox::Teams>().invite(heroId(), world.bots.nearLevel(level(), 1).front()->id);
  // The bot needs time to answer the invitation, and the team must exist before teamEnter is
  // tapped, or the hero would go in without a vote.
  waitSeconds(3);
  tap("teamEnter");
  // The panel is named because the page has a singlerEnter button of its own, the one that
  // guard_copy taps.
  tap("DefencedHeroMarchingPanel/singlerEnter");
  confirm();
  waitFor("秒后自动取消");  // the leader sees the countdown of the vote
  screenshotAtOnce("vote");
  waitForCopy(CopyId::DEFENED);
  EXPECT_SOON_EQ(currentRun().zone.players.size(), 2u);
}

SCENARIO(guard_team) {
  Guest ming("小明");
  auto openNearby = [] {
    open("mapBtn/mapBtn");
    tap("nearBtn");
  };
  openNearby();
  waitFor(row("playerList", "小明"));
  tap("inviteBtn");
  // receive() is evaluated before the answer is sent, so the guest waits for the invitation and
  // returns the userId found in it.
  ming.send(MessageType::TEAM_RESPONSE, {true, ming.receive(MessageType::TEAM_RESPONSE).userId});
  waitForNotice("小明加入了队伍");
  screenshot("team", "队友：小明");

  openCopyPage(CopyPage::guard);
  tap("teamEnter");
  screenshot("friends_asked", "enterCopyPanel");
  ming.receive(MessageType::COPY_ENTER_APPLY);
  ming.send(MessageType::COPY_ENTER_AGREE, {CopyVote::agrees, CopyId::DEFENED, 1});
  waitForCopy(CopyId::DEFENED);
  EXPECT_SOON_EQ(currentRun().zone.players.size(), 2u);

  // The reference is taken while the hero is still inside, and the run is ended while the client
  // is offline, so the client misses the victory as it happens. After reconnecting it must enter
  // the dungeon again and still show the success message and the result panel.
  auto& battle = currentRun();
  stage().cutConnection();
  waitSeconds(1);
  server().world.feature<sandbox::Copies>().endRun(battle, sandbox::Run::won);
  confirm();
  waitForCopy(CopyId::DEFENED);
  waitFor("守护成功");
  confirm();
  waitFor("copyOverView4");
  waitForEndOfCopy();
  closeAll();

  openNearby();
  tap("leaveBtn");
  confirm();
  waitFor("还没有队友");
  waitUntilGone("leaveBtn");
}

SCENARIO(guard_invitation) {
  Guest slower("小红"), captain("小明");
  waitSeconds(2);
  // Waiting for each question before the next guest writes fixes their order: 小红 asks first and 小明
  // second. The confirm() below therefore answers 小明, and decline() then answers 小红.
  for (auto* host : {&slower, &captain}) {
    host->send(MessageType::SH_CREATE_TEAM);
    host->send(MessageType::SH_INVITE, {heroId(), 3});
    waitFor(host->name + "邀请你一起守护仙子");
  }
  confirm();
  waitSeconds(1);
  screenshot("asked", "小红邀请你一起守护仙子");  // the captain's room has opened below this question
  decline();
  EXPECT_SOON_EQ(slower.receive(MessageType::SH_INVITE_REPLY).code, GuardRoomResult::refused);
  screenshot("joined", "item3/outBtn");
  stage().cutConnection();
  waitSeconds(1);
  confirm();
  waitForArrival();
  waitFor("item3/outBtn");  // the hero's seat is kept, and the room opens again
  // This button starts the dungeon from the hero's own room in guard_copy. In a room led by
  // somebody else it must be absent.
  EXPECT_SOON(!isVisible("MatchingBtn"));
  captain.send(MessageType::SH_QUIT_TEAM);
  waitForNotice("队长离开");
  waitUntilGone("SHInvitePanel");

  // A captain who also leads a team starts a vote.
  auto& teams = server().world.feature<sandbox::Teams>();
  teams.unite(captain.id, heroId());
  // The refusal comes first, because it must leave the hero outside: the second pass checks that
  // with currentCopyId before the captain asks again. Only the vote answered with btnOk leads into
  // the dungeon.
  for (auto* answer : {"btnCancel", "btnOk"}) {
    EXPECT_SOON(globalData.currentCopyId <= 0);
    open("setupBtn");  // the vote appears even while a window is open
    captain.send(MessageType::COPY_ENTER_APPLY, {CopyId::DEFENED});
    screenshot("vote", "enterCopyPanel");
    tap(answer);
    waitUntilGone("enterCopyPanel");
  }
  waitForCopy(CopyId::DEFENED);
}

}  // namespace tour
