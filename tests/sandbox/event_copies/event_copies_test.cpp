// Dungeons that all players share.

#include "protocol/event_copies.h"

#include "data/static/hero/skill_template.h"
#include "protocol/copies.h"
#include "protocol/system.h"
#include "sandbox/bots/bots.h"
#include "sandbox/copies/dungeon_bots.h"
#include "sandbox/team/teams.h"
#include "tests/sandbox/trial_server_test.h"
#include "tests/support/items.h"

namespace {

struct EventCopies : TrialServerTest {
  // Returns the camp as it is given on entry, because the client has not yet confirmed that the
  // map is loaded. The hero must be online.
  int sideInTheWar(FakePlayer& one) {
    one.send(MessageType::ENTER_COPY, {CopyId::YUANGU});
    clock.advance(100);
    return world.player(one.id)->side;
  }
  // Kills up to this many living monsters in anna's dungeon, without a fight: health is set to 0
  // and the hook is called with anna as the killer. If fewer are alive, fewer die. The hook runs
  // inside the loop, so it must not erase the monster from the zone.
  void hunt(int butterflies) {
    auto& player = *world.player(anna.id);
    for (auto& [id, each] : runOf(anna)->zone.monsters)
      if (butterflies > 0 && each.isAlive()) {
        --butterflies;
        each.hp = 0;
        world.callHook(&sandbox::Feature::onMonsterKilled, each, player);
      }
  }
};

TEST_F(EventCopies, ABotMayTakePartInTwoEventsAtOnce) {
  // Puts the whole roster into bo's zone first, so any bot that the treasure hunt takes is already
  // busy elsewhere.
  for (auto& one : world.bots.roster())
    world.feature<sandbox::DungeonBots>().addBot(*world.player(bo.id)->zone, one, {.isFighting = false});
  anna.dropMessages();
  anna.send(MessageType::ENTER_COPY, {CopyId::TANBAO});
  anna.receiveMap();
  anna.send(MessageType::TB_RANK);
  auto diggers = anna.expect(MessageType::TB_RANK).diggers;
  EXPECT_GT(diggers.size(), 1u);
  for (auto& digger : diggers) EXPECT_FALSE(digger.name.empty());
}

TEST_F(EventCopies, DugUpCopperIsPaidOnceAndStillCountsAfterAReturn) {
  for (auto* player : {&anna, &bo}) {
    player->send(MessageType::ENTER_COPY, {CopyId::TANBAO});
    player->receiveMap();
  }
  // Older messages are dropped because `expect` returns the oldest unread one, which could hold an
  // earlier sum.
  auto dugUp = [&] {
    clock.advance(100);
    anna.dropMessages();
    anna.send(MessageType::TB_INFO);
    return anna.expect(MessageType::TB_INFO).copper;
  };
  // Looks the hero up, not the player, so it also works while anna is offline.
  auto owned = [&] { return world.countOwned(*world.hero(anna.id), CategoryType::copperItem); };
  int64_t before = owned();
  for (int chest = 0; chest < 5; ++chest)
    world.callHook(&sandbox::Feature::onDeed, *world.player(anna.id), sandbox::Deed{sandbox::Deed::gathered});
  int found = dugUp();
  // Leaving pays out what has been dug up, and the sum stays on the tally: `dugUp` gives `found`
  // again after the return, while the purse has already grown by it.
  world.removePlayer(*world.player(anna.id));
  EXPECT_EQ(owned(), before + found);
  anna.login("anna", anna.id);
  anna.enterMap(-1);
  anna.receiveMap();
  auto& run = *runOf(anna);
  run.kind.castCopySkill(run, *world.player(bo.id), *world.player(anna.id), SkillTemplateList::TANBAO1);
  EXPECT_EQ(dugUp(), found) << "copper that was paid already cannot be stolen";
  // Quitting is a second occasion for payment, and the purse must not grow again.
  anna.send(MessageType::QUIT_COPY);
  clock.advance(100);
  EXPECT_EQ(owned(), before + found);
}

TEST_F(EventCopies, ASecondButterflyHuntBeginsAtZeroAndALostConnectionDoesNotEndIt) {
  // Asking for the score costs one more butterfly, since the kill is what brings a new message.
  auto score = [&] {
    clock.advance(100);
    anna.dropMessages();
    hunt(1);
    return anna.expect(MessageType::YCDY_INFO).score;
  };
  for (auto* player : {&anna, &bo}) {
    player->send(MessageType::ENTER_COPY, {CopyId::YICHUI});
    player->receiveMap();
  }
  // With the one killed by `score`, nine butterflies count in `before`. After the return one more
  // makes the score higher; in a new hunt the single one killed by `score` makes it lower.
  hunt(8);
  int before = score();
  world.removePlayer(*world.player(anna.id));
  anna.login("anna", anna.id);
  anna.enterMap(-1);
  anna.receiveMap();
  EXPECT_GT(score(), before);
  anna.send(MessageType::QUIT_COPY);
  anna.receiveMap();
  anna.send(MessageType::ENTER_COPY, {CopyId::YICHUI});
  anna.receiveMap();
  EXPECT_LT(score(), before);
}

TEST_F(EventCopies, CaughtButterfliesAreRewardedByLetterOnce) {
  constexpr int SWARM = 16, MINION_ID = 10821;
  anna.send(MessageType::ENTER_COPY, {CopyId::YICHUI});
  anna.receiveMap();
  clock.advance(100);
  ASSERT_TRUE(world.feature<sandbox::Copies>().spawn(*runOf(anna), {.monsterId = MINION_ID}, {}));  // this kind brings no points
  // One more than the swarm, because the added minion is among the monsters killed and brings no
  // points.
  hunt(SWARM + 1);
  // The letters are counted anew after each login. A reward sent twice would show as 10 stones
  // instead of 5.
  for (int day : {0, 0, 1}) {  // anna loses the connection for a moment, twice, and then until after midnight
    world.removePlayer(*world.player(anna.id));
    clock.skipDays(day);
    anna.dropMessages();
    anna.login("anna", anna.id);
    int stones = 0;
    for (auto& letter : anna.expect(MessageType::LETTER_UPDATE).letters)
      for (auto& goods : letter.goods) stones += goods.templateId == STRENGTH_STONE ? goods.count : 0;
    EXPECT_EQ(stones, 5);
    anna.enterMap(-1);
    anna.receiveMap();
    EXPECT_EQ(runOf(anna) != nullptr, day == 0) << "the hunt waits only on the same day";
  }
}

TEST_F(EventCopies, ATeamFightsTheWarOfTheCampsOnOneSide) {
  // The team must exist before the first of them enters, since the camp is chosen on entry.
  world.feature<sandbox::Teams>().unite(anna.id, bo.id);
  EXPECT_EQ(sideInTheWar(anna), sideInTheWar(bo));
}

TEST_F(EventCopies, NewcomersToTheWarOfTheCampsJoinTheEmptiestCampAndNobodyIsHurtAfterItsEnd) {
  int first = sideInTheWar(anna);
  EXPECT_NE(sideInTheWar(bo), first) << "players join different camps even while they still load the map";
  for (auto* player : {&anna, &bo}) player->receiveMap();
  clock.advance(100);  // until the bots have come
  auto& fighters = world.feature<sandbox::DungeonBots>();
  // The camps are numbered 1 to 3, which add up to 6, so the third follows from the other two:
  // with anna on 1 and bo on 3, it is 6 - 1 - 3 = 2. Its bots are sent away to make it the
  // emptiest.
  for (int deserted = 6 - first - world.player(bo.id)->side; auto* player : fighters.botsOn(runOf(anna)->zone))
    if (player->side == deserted) fighters.dismiss(*player);
  EXPECT_EQ(first + world.player(bo.id)->side + sideInTheWar(cai), 6) << "cai joins the third camp, which everybody has left";

  auto &reader = *world.player(anna.id), &foe = *world.player(bo.id);
  // Returns the health lost in ten blows; a single blow could miss and prove nothing.
  auto wounds = [&] {
    int before = reader.hp;
    for (int i = 0; i < 10; ++i) world.fight.strike({foe, *sandbox::Fight::basicAttackOf(MAN)}, {&reader}, reader.place);
    return before - reader.hp;
  };
  EXPECT_GT(wounds(), 0);
  world.feature<sandbox::Copies>().endRun(*runOf(anna), sandbox::Run::won);
  EXPECT_EQ(wounds(), 0) << "nobody is hurt while the result is shown";
  anna.send(MessageType::QUIT_COPY);
  anna.receiveMap();
  EXPECT_GT(wounds(), 0);
}

TEST_F(EventCopies, APlayerCutOffJustBeforeTheEndFindsTheAwardOnReturn) {
  for (auto* player : {&anna, &bo, &cai}) {
    player->send(MessageType::ENTER_COPY, {CopyId::YUANGU});
    player->receiveMap();
  }
  // Copied now, because the run may be gone when the times are compared later.
  ServerTime end = runOf(anna)->endsAt;
  // cai is cut off 90 s before the end and bo 5 s before it. Only cai has been away too long and
  // is told of having left; bo still gets the award.
  for (auto [who, left] : {std::pair{&cai, 90}, {&bo, 5}}) {
    clock.ms = secondsSince1970(end - left) * 1000;
    clock.advance(100);
    world.removePlayer(*world.player(who->id));
  }
  clock.advance(10'000);  // the event ends
  for (auto [who, account] : {std::pair{&cai, "cai"}, {&bo, "bo"}}) {
    who->login(account, who->id);
    who->enterMap(-1);
    auto word = who->expect(MessageType::SYS_MESS).text;
    EXPECT_EQ(word.find("已离开") != std::string::npos, who == &cai) << word;
    // The award has not been shown yet at this point, so it must survive another login.
    world.removePlayer(*world.player(who->id));  // cut off once more, while the map loads
    who->login(account, who->id);
    who->enterMap(-1);
    who->receiveMap();
    EXPECT_EQ(who->receive(MessageType::CAMPWAR_AWARD).has_value(), who == &bo);
  }
  reconnect({&anna});  // anna may not have seen the result, and is told of it again
  EXPECT_NE(anna.expect(MessageType::SYS_MESS).text.find("奖励"), std::string::npos);
}

TEST_F(EventCopies, TheQuizPaysForAnswersAndGivesLatecomersARoundOfTheirOwn) {
  auto enter = [](FakePlayer& player) {
    player.send(MessageType::ENTER_COPY, {CopyId::DATI});
    player.receiveMap();
  };
  enter(anna);
  enter(bo);
  ASSERT_EQ(runOf(anna), runOf(bo));
  // Walking 300 px to the left counts as an answer, while anna stays where she came in.
  world.player(bo.id)->place.x -= 300;
  clock.advance(95'000);  // so little of the round is left that nobody else is let in
  enter(cai);
  EXPECT_NE(runOf(anna), runOf(cai));
  auto& tallies = runOf(anna)->tallies;
  EXPECT_EQ(tallies[anna.id].score, 0) << "anna, who stayed at the entrance, has given no answer";
  EXPECT_GT(tallies[bo.id].score, 0);
  bo.dropMessages();
  world.feature<sandbox::Copies>().endRun(*runOf(anna), sandbox::Run::won);
  EXPECT_NE(bo.expect(MessageType::SYS_MESS).text.find("答题结束"), std::string::npos);
}

}  // namespace
