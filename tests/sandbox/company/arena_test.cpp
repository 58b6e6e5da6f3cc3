// Tests duels, the weekly contest, the two ladders, and the posts: offices that players win by defeating a guardian.
#include "protocol/arena.h"

#include "protocol/chaos.h"
#include "protocol/contest.h"
#include "protocol/copies.h"
#include "protocol/copy_kinds.h"
#include "protocol/duel.h"
#include "protocol/posts.h"
#include "protocol/system.h"
#include "tests/sandbox/company/company.h"

namespace {

// The second number of each pair says how many of the three searchers must end up in bo's run. A
// duel has room for two, so the third player still gets a run, but a different one.
TEST_F(Company, PlayersWhoSearchAtTheSameTimeMeetAndABotFightsInOnePlaceOnly) {
  for (auto [search, together] : {std::pair{MessageType::STARCRAFT_MATCHING, 3},
                                  {MessageType::ZX_MATCH_BEGIN, 2},
                                  {MessageType::BEGIN_MATCH_3V3, 3},
                                  {MessageType::COPY_TEAM_MATCH, 3}}) {
    SCOPED_TRACE(messageName(search));
    std::vector<Walker*> all{&bo, &anna, &cai};
    for (auto* one : all) {
      one->forget();
      if (search == MessageType::COPY_TEAM_MATCH) one->send(search, CopyRequest{CopyId::DEFENED});
      else one->send(search);
      // The searches begin a second apart, so players must be matched although they did not ask in
      // the same instant.
      clock.pass(1000);
    }
    clock.pass(5000);
    for (auto* one : all) one->look();
    clock.pass(11'000);
    for (auto* one : all) EXPECT_TRUE(runOf(*one));
    EXPECT_EQ(std::ranges::count(all, runOf(bo), [&](auto* one) { return runOf(*one); }), together);
    // Ids from DOUBLE upwards would mean that a second copy of somebody had been made because the
    // original was already fighting elsewhere.
    for (auto& [id, player] : world.players) EXPECT_LT(id, sandbox::DOUBLE) << player->hero.name;
    // Everyone must be out of the run before the next kind of search begins, or the old run would
    // still be found by runOf.
    for (auto* one : all) {
      one->send(MessageType::QUIT_COPY);
      one->look();
    }
    clock.pass(2000);
  }
}

TEST_F(Company, PlayersOfTheTrialServerMeetNobodyFromOtherServers) {
  Walker dora{clock, "dora", "朵拉", WOMAN};
  world.player(dora.id)->level = 70;
  sleepUntil(12 * sandbox::World::HOUR);
  for (auto* one : {&dora, &bo}) one->send(MessageType::ZX_MATCH_BEGIN);
  clock.pass(5000);
  // Both must have a run before the two are compared, since a player without one would also count
  // as different.
  ASSERT_TRUE(runOf(dora) && runOf(bo));
  EXPECT_NE(runOf(dora), runOf(bo));
}

TEST_F(Company, ADuelIsWonAlsoIfTheOpponentLeavesOrNeverAppears) {
  enum { falls, leaves, neverComes };
  for (int end : {falls, leaves, neverComes}) {
    SCOPED_TRACE(end);
    for (auto* one : {&anna, &bo}) {
      one->forget();
      one->send(MessageType::ZX_MATCH_BEGIN);
    }
    clock.pass(5000);
    anna.look();
    // Looking at the map is what makes a player appear in the fight. Bo is matched in all three
    // cases but does not show up in the last.
    if (end != neverComes) bo.look();
    if (end == falls) world.player(bo.id)->hp = 0;
    if (end == leaves) bo.send(MessageType::QUIT_COPY);
    // An opponent who is merely late is given time, so a win by absence takes far longer to be
    // decided than a fall or a departure.
    clock.pass(end == neverComes ? 22'000 : 2000);
    EXPECT_TRUE(anna.expect<ZxQuitInfo>(MessageType::ZX_QUIT_INFO).result);
    EXPECT_FALSE(bo.expect<ZxQuitInfo>(MessageType::ZX_QUIT_INFO).result);
    clock.pass(7000);
    for (auto* one : {&anna, &bo}) one->look();
  }
}

TEST_F(Company, APlayerOutOfTheContestIsAwardedWhileTheOthersFightOn) {
  for (auto* one : {&anna, &bo}) one->send(MessageType::STARCRAFT_MATCHING);
  clock.pass(5000);
  for (auto* one : {&anna, &bo}) one->look();
  clock.pass(11'000);
  auto award = [](Walker& one) { return one.hear<CopyDefencedaward>(MessageType::COPY_DEFENCEDAWARD); };
  auto& fallen = *world.player(bo.id);
  // A player has three lives. No award may be there before the first, second or third death, and
  // it must be there right after the third, while anna has none yet.
  for (int life = 0; life < 3; ++life) {
    EXPECT_FALSE(award(bo)) << life;
    fallen.hp = 0;
    world.raise(&sandbox::Topic::died, fallen, *world.player(anna.id));
  }
  auto ofBo = award(bo);
  EXPECT_TRUE(ofBo && !award(anna));
  clock.pass(7000);
  EXPECT_FALSE(runOf(bo));
  ASSERT_TRUE(runOf(anna));
  // Long enough for the contest to end for anna as well, so that the two awards can be compared.
  clock.pass(3 * 60'000);
  auto ofAnna = award(anna);
  ASSERT_TRUE(ofBo && ofAnna);
  EXPECT_GT(ofAnna->copper, ofBo->copper) << "victories pay more";
}

// Anna fights in the new week before bo is back. Bo still gets the award for rank 2 of the old week.
TEST_F(Company, TheContestIsAwardedByThePlacesAtTheEndOfItsWeek) {
  // Plays one contest in which each listed player gets the given number of victories. The deaths
  // of a single bot are raised by hand, so 300 victories need no real fighting.
  auto fight = [&](std::vector<std::pair<Walker*, int>> victories) {
    for (auto [one, count] : victories) one->send(MessageType::STARCRAFT_MATCHING);
    clock.pass(5000);
    for (auto [one, count] : victories) one->look();
    clock.pass(11'000);
    auto& field = runOf(anna)->field;
    auto& rival = *std::ranges::find_if(field.players, [](auto& each) { return each.first >= sandbox::FIRST_BOT; })->second;
    // The pair is copied, so counting down leaves the list unchanged for the loops that follow.
    for (auto [one, count] : victories)
      while (count-- > 0) world.raise(&sandbox::Topic::died, rival, *world.player(one->id));
    for (int minute = 0; minute < 5; ++minute) {
      // Heartbeats keep the players connected for the five minutes in which the contest runs out.
      for (auto [one, each] : victories) one->send(MessageType::ACCOUNT_HEARTBEAT);
      clock.pass(60'000);
    }
    for (auto [one, count] : victories) one->look();
  };
  fight({{&anna, 300}, {&bo, 200}});
  world.leave(*world.player(bo.id));
  anna.forget();
  // The clock jumps a whole week without running the time between; the second that passes next
  // lets the server notice the new week.
  clock.ms += 7 * sandbox::World::DAY * 1000;
  clock.pass(1000);
  EXPECT_EQ(awardOf(anna, "跨服争霸奖励"), "你参加的跨服争霸已经结束，你名列第1名。");
  fight({{&anna, 1}});
  Visitor later{clock, SERVER};
  later.login("bo", bo.id);
  // Bo had 200 victories against anna's 300 and so was second. Anna's new victory came before this
  // login and must not affect the old ranking.
  EXPECT_EQ(awardOf(later, "跨服争霸奖励"), "你参加的跨服争霸已经结束，你名列第2名。");
}

// Anna takes rank 1 on the next day, before bo is back. Bo still gets the award for rank 1 of the day before.
TEST_F(Company, ALadderIsAwardedByThePlacesAtTheEndOfTheDay) {
  auto takeFirstFrom = [&](int64_t holder, Walker& one) {
    // Combat strength this high decides the ladder fight for the challenger.
    world.player(one.id)->powers.otherCombat = 100'000'000;
    one.send(MessageType::ARENA_FIGHT, ArenaFightRequest{ArenaKind::honour, holder, 1});
    clock.pass(100);
  };
  auto awardedPlace = [](Visitor& one) {
    one.forget();
    one.send(MessageType::ARENA_INFO, ArenaRequest{ArenaKind::honour});
    return one.expect<ArenaInfoRecord>(MessageType::ARENA_INFO).awardRank;
  };
  // The last bot of the roster holds rank 1 at the start, so bo has to take it from that one.
  takeFirstFrom(world.bots.roster().back().id, bo);
  world.leave(*world.player(bo.id));
  clock.ms += sandbox::World::DAY * 1000;
  clock.pass(1000);
  takeFirstFrom(bo.id, anna);
  // Anna took rank 1 after the day had ended, so it may not be her awarded place yet.
  EXPECT_NE(awardedPlace(anna), 1);
  bo.login("bo", bo.id);
  EXPECT_EQ(awardedPlace(bo), 1);
}

TEST_F(Company, AHeroWhoWinsALowerPostKeepsTheBetterOne) {
  auto& copies = world.topic<sandbox::Copies>();
  // A smaller number is a better post. Winning 3 while holding 2 changes nothing, whereas winning
  // 1 replaces 2.
  for (auto [won, held] : {std::pair{2, 2}, {3, 2}, {1, 1}}) {
    auto* run = copies.enter(*world.player(anna.id), CopyId::MOBANG, won);
    ASSERT_TRUE(run);
    copies.end(*run, sandbox::Run::won);
    EXPECT_EQ(anna.expect<DvResult>(MessageType::DV_RESULT).value, held);
    copies.leave(*world.player(anna.id));
    // The try is reset after leaving, so that the next post can be fought for at once.
    anna.send(MessageType::DV_RESET_TIME, CopyRequest{CopyId::MOBANG});
    clock.pass(100);
  }
}

TEST_F(Company, EachDuelCostsATryUntilTheFreeHoursBegin) {
  // One minute is enough for both short duels, which must cost their tries before the free hours
  // begin at 20:00. The count falls from 5 to 4 and then to 3.
  sleepUntil(20 * sandbox::World::HOUR - 60);
  for (int left : {4, 3}) {
    bo.send(MessageType::ZX_MATCH_BEGIN);
    clock.pass(5000);
    bo.send(MessageType::QUIT_COPY);
    bo.look();
    bo.forget();
    bo.send(MessageType::ZX_INFO);
    EXPECT_EQ(bo.expect<ZxInfo>(MessageType::ZX_INFO).time, left);
  }
  sleepUntil(20 * sandbox::World::HOUR);
  // No request is sent this time, so the answer has to come from the server by itself.
  EXPECT_EQ(bo.expect<ZxInfo>(MessageType::ZX_INFO).time, 5) << "an open page is told the new number too";
}

TEST_F(Company, NoDuelBeginsForAPlayerWhoHasLostTheConnection) {
  bo.send(MessageType::ZX_MATCH_BEGIN);
  clock.pass(1000);
  // The new connection takes over the hero while the search is still waiting. The search belonged
  // to the lost connection and must not pull the hero into a duel.
  Visitor again{clock, SERVER};
  again.login("bo", bo.id);
  again.send(MessageType::MAP_ENTER, MapEnterRequest{-1});
  again.send(MessageType::MAP_ROUND_INFO);
  clock.pass(5000);
  EXPECT_FALSE(world.topic<sandbox::Copies>().runOf(*world.player(bo.id)));
}

}  // namespace
