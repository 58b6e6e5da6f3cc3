/*
 * Takes the hero into the guard dungeon in each way the client offers: with an invited helper,
 * alone, by matching, with a team and as a guest in another player's room. The legs drive the
 * client by taps, while the sandbox server is changed directly to shorten fights, kill the hero or
 * end a run. Guests play the other people by sending and awaiting protocol messages. Two legs also
 * cut the connection and check that the hero finds his run or his seat again.
 */
#include "core/global_data.h"
#include "data/static/copies/copy_id.h"
#include "hud/copies/copy_pages.h"
#include "protocol/copies.h"
#include "protocol/copy_vote.h"
#include "protocol/guard_team.h"
#include "protocol/team.h"
#include "sandbox/bots/bots.h"
#include "sandbox/copies/copies.h"
#include "sandbox/fight/fight.h"
#include "sandbox/hero/growth.h"
#include "sandbox/sandbox.h"
#include "sandbox/team/teams.h"
#include "tour/kit/backstage.h"
#include "tour/kit/copies.h"
#include "tour/kit/stage.h"

namespace tour {

LEG(guard_copy) {
  jumpTo(5);  // outside the usual hours, but on the trial server, the dungeon is always open
  openCopyPage(CopyPage::guard);
  pass(2);
  station("page", "DefenedHeroContentPanel");
  tap("singlerEnter");
  see("item2/inviteImg");
  // The first round invites a helper and sends him away again, which must bring the invite button
  // back. The second round stops after the invitation, so the helper stays for the fight.
  for (int round = 0; round < 2; ++round) {
    tap("item2/board");
    station("friends", "chaosInvitePanel");
    tap(named("chaosInvitePanel") / named("inviteBtn")[0]);
    see("item2/outBtn");
    if (round == 1) break;
    tap("item2/outBtn");
    confirm();
    see("item2/inviteImg");
  }
  station("room", "SHInvitePanel");
  tap("MatchingBtn");
  arriveInCopy(CopyId::DEFENED);
  winUntil([] { return number("numsLabel") >= 9; });
  tap("callBtn");
  tap("item1Image");
  tap("ok_btn");
  UNTIL(number("content2") == 140);
  tap("call_btn");
  station("heroes", "已召唤1个");
  tap("close_btn");
  station("fight", "buff5");
  // Sets the value that the result page must show as txtMission, whatever the fight before has
  // done to it.
  run().left = 50;
  winUntil([] { return sees("守护成功"); });
  confirm();
  station("result", "copyOverView4");
  EXPECT_EQ(number("txtMission"), 50);
  see("DefenedHeroContentPanel");
  EXPECT_EQ(number("numLabel"), 2);
}

LEG(guard_alone, .server = Start::first) {
  // The level is raised on the server only, so the new login comes before the client opens the
  // page.
  server().world.growth.raiseTo(heroOnServer().hero, 50);
  relogin();
  openCopyPage(CopyPage::guard);
  tap("singlerEnter");
  tap("MatchingBtn");
  arriveInCopy(CopyId::DEFENED);
  fightUntil([] { return sees("守护成功"); }, 600);
}

LEG(guard_match) {
  openCopyPage(CopyPage::guard);
  tap("teamEnter");
  station("waiting", "DefencedHeroMarchingPanel");
  arriveInCopy(CopyId::DEFENED);
  // Nobody was invited, so matching itself has to fill the field: the hero and two others.
  EXPECT_EQ(run().field.players.size(), 3u);
  run().left = 50;
  auto& hero = heroOnServer();
  // One blow need not kill, so the health is set back to 1 before each further strike until the
  // hero is dead.
  while (hero.alive()) {
    hero.hp = 1;
    server().world.fight.strike(run().field.monsters.rbegin()->second, {&hero}, *sandbox::Fight::plainSkill(0), 1, hero.place);
  }
  // The run ends three seconds from now while the hero lies dead, and it must still count as won
  // for him.
  run().endsAt = server().world.seconds() + 3;
  UNTIL(run().state == sandbox::Run::won);
  see("守护成功");
  confirm();
  arriveOutside();
  tap("btnGet");

  // The hero joins a team, whose members vote before they enter the dungeon.
  auto& world = server().world;
  // The invited bot gets three seconds to join. Its presence makes the same button lead to a vote,
  // and the run then holds two players instead of three.
  world.topic<sandbox::Teams>().invite(heroId(), world.bots.near(level(), 1).front()->id);
  pass(3);
  tap("teamEnter");
  tap("DefencedHeroMarchingPanel/singlerEnter");
  confirm();
  see("秒后自动取消");  // the leader sees the countdown of the vote
  glimpse("vote");
  arriveInCopy(CopyId::DEFENED);
  EXPECT_EQ(run().field.players.size(), 2u);
}

LEG(guard_team) {
  Guest ming("小明");
  auto openNearby = [] {
    open("mapBtn/mapBtn");
    tap("nearBtn");
  };
  openNearby();
  see(row("playerList", "小明"));
  tap("inviteBtn");
  // The answer needs the id carried by the invitation, so the guest's received message is read
  // before his own is sent.
  ming.send(MessageType::TEAM_RESPONSE, TeamResponseRequest{true, ming.hear<TeamResponse>(MessageType::TEAM_RESPONSE).userId});
  told("小明加入了队伍");
  station("team", "队友：小明");

  openCopyPage(CopyPage::guard);
  tap("teamEnter");
  station("friends_asked", "enterCopyPanel");
  // The guest waits for the question to reach him before he agrees to it.
  ming.hear<CopyEnterApply>(MessageType::COPY_ENTER_APPLY);
  ming.send(MessageType::COPY_ENTER_AGREE, CopyEnterAgreeRequest{CopyVote::agrees, CopyId::DEFENED, 1});
  arriveInCopy(CopyId::DEFENED);
  EXPECT_EQ(run().field.players.size(), 2u);

  // The run is fetched while the hero is connected, then ended through this reference after the
  // line is cut. On his return the hero must still be shown the victory.
  auto& battle = run();
  stage().cutLine();
  pass(1);
  server().world.topic<sandbox::Copies>().end(battle, sandbox::Run::won);
  confirm();
  arriveInCopy(CopyId::DEFENED);
  see("守护成功");
  confirm();
  see("copyOverView4");
  arriveOutside();
  closeAll();

  openNearby();
  tap("leaveBtn");
  confirm();
  see("还没有队友");
  gone("leaveBtn");
}

LEG(guard_invitation) {
  Guest slower("小红"), captain("小明");
  pass(2);
  // The captain asks last, so his question is answered first: confirm() accepts his seat, and
  // decline() then refuses the slower guest. Both offer seat 3, which is why item3 is checked
  // later.
  for (auto* one : {&slower, &captain}) {
    one->send(MessageType::SH_CREATE_TEAM);
    one->send(MessageType::SH_INVITE, SeatOffer{heroId(), 3});
    see(one->name + "邀请你一起守护仙子");
  }
  confirm();
  pass(1);
  station("asked", "小红邀请你一起守护仙子");  // the captain's room has opened below this question
  decline();
  EXPECT_EQ(slower.hear<SeatResult>(MessageType::SH_INVITE_REPLY).code, ShResult::refused);
  station("joined", "item3/outBtn");
  stage().cutLine();
  pass(1);
  confirm();
  arrive();
  see("item3/outBtn");  // the hero's seat is kept, and the room opens again
  EXPECT(!sees("MatchingBtn"));
  captain.send(MessageType::SH_QUIT_TEAM);
  told("队长离开");
  gone("SHInvitePanel");

  // A captain who also leads a team starts a vote.
  auto& teams = server().world.topic<sandbox::Teams>();
  teams.unite(captain.id, heroId());
  // Cancelling comes first and must leave the hero outside, which the check at the start of the
  // second round proves. Only the second answer leads into the dungeon.
  for (auto* answer : {"btnCancel", "btnOk"}) {
    EXPECT(globalData.currentCopyId <= 0);
    open("setupBtn");  // the vote appears even while a window is open
    captain.send(MessageType::COPY_ENTER_APPLY, CopyEnterApplyRequest{CopyId::DEFENED});
    station("vote", "enterCopyPanel");
    tap(answer);
    gone("enterCopyPanel");
  }
  arriveInCopy(CopyId::DEFENED);
}

}  // namespace tour
