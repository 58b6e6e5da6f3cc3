// Tests duels, the weekly contest, the two ladders, and the posts: offices that players win by defeating a guardian.
#include "protocol/arena.h"

#include "data/model/arena/arena_info.h"
#include "protocol/chaos.h"
#include "protocol/contest.h"
#include "protocol/copies.h"
#include "protocol/duel.h"
#include "protocol/guard.h"
#include "protocol/mail.h"
#include "protocol/posts.h"
#include "protocol/world.h"
#include "sandbox/bag/purse.h"
#include "sandbox/companions/companions.h"
#include "sandbox/copies/copies.h"
#include "tests/sandbox/returning_hero_test.h"
#include "tests/sandbox/trial_server_test.h"

namespace {

// Three players queue within seconds of each other for each of four fights. A duel holds two, so
// bo shares a run with one other player and the third fights elsewhere; the other three kinds
// bring all three together.
TEST_F(TrialServerTest, PlayersWhoSearchAtTheSameTimeMeetAndABotFightsInOnePlaceOnly) {
  using Search = ClientMessage<NoFields>;
  // Serves only as a marker in the table below and is compared by value; the request really sent
  // for it is COPY_TEAM_MATCH with the dungeon's id.
  constexpr Search GUARD_DUNGEON;  // its request also names the dungeon
  for (auto [search, together] : {std::pair<Search, int>{MessageType::STARCRAFT_MATCHING, 3},
                                  {MessageType::ZX_MATCH_BEGIN, 2},
                                  {MessageType::BEGIN_MATCH_3V3, 3},
                                  {GUARD_DUNGEON, 3}}) {
    SCOPED_TRACE(messageName(search));
    std::vector<FakePlayer*> all{&bo, &anna, &cai};
    for (auto* one : all) {
      one->dropMessages();
      if (search == GUARD_DUNGEON) one->send(MessageType::COPY_TEAM_MATCH, {CopyId::DEFENED});
      else one->send(search);
      // Searches start a second apart, so the match has to gather players who are already waiting,
      // not just those who arrive in the same instant.
      clock.advance(1000);
    }
    waitForMatch();
    for (auto* one : all) one->receiveMap();
    for (auto* one : all) waitForFight(*one);
    for (auto* one : all) EXPECT_TRUE(runOf(*one));
    // Counts the players whose run is bo's, bo included, so 2 means bo and exactly one partner.
    EXPECT_EQ(std::ranges::count(all, runOf(bo), [&](auto* one) { return runOf(*one); }), together);
    // This is the check for the bots: any player whose id reaches DOUBLE_ID_STEP counts as a
    // double, and the world must hold none.
    for (auto& [id, player] : world.players) EXPECT_LT(id, sandbox::DOUBLE_ID_STEP) << player->hero.name;
    // Everybody has to be back outside before the next kind of search begins, or the earlier run
    // would still be found by runOf.
    for (auto* one : all) {
      one->send(MessageType::QUIT_COPY);
      one->receiveMap();
    }
    clock.advance(2000);
  }
}

TEST_F(TrialServerTest, PlayersOfTheTrialServerMeetNobodyFromOtherServers) {
  // Dora is created without the SERVER argument, which puts her on a different server from bo.
  FakePlayer dora{clock, "dora", "朵拉", WOMAN};
  world.player(dora.id)->level = 70;
  advanceTo(12 * sandbox::World::SECONDS_PER_HOUR);
  for (auto* player : {&dora, &bo}) player->send(MessageType::ZX_MATCH_BEGIN);
  waitForMatch();
  ASSERT_TRUE(runOf(dora));
  ASSERT_TRUE(runOf(bo));
  // Both got a fight, so the search itself worked; they were just not matched with each other.
  EXPECT_NE(runOf(dora), runOf(bo));
}

TEST_F(TrialServerTest, ADuelIsWonAlsoIfTheOpponentLeavesOrNeverAppears) {
  auto begin = [&] {
    for (auto* player : {&anna, &bo}) {
      player->dropMessages();
      player->send(MessageType::ZX_MATCH_BEGIN);
    }
    waitForMatch();
    // Only anna enters the map here. Each case below decides for itself whether bo appears.
    anna.receiveMap();
  };
  // Anna's result may take up to a minute, which the case of the absent opponent needs. Both
  // players then leave and receive their map, so the next duel starts from a clean state.
  auto expectVictory = [&](const char* reason) {
    constexpr int64_t TIMEOUT_MS = 60'000;
    EXPECT_TRUE(anna.expect(MessageType::ZX_QUIT_INFO, TIMEOUT_MS).result) << reason;
    EXPECT_FALSE(bo.expect(MessageType::ZX_QUIT_INFO).result) << reason;
    for (auto* player : {&anna, &bo}) {
      waitForExit(*player);
      player->receiveMap();
    }
  };
  begin();
  bo.receiveMap();
  world.player(bo.id)->hp = 0;
  expectVictory("bo has fallen");
  begin();
  bo.receiveMap();
  bo.send(MessageType::QUIT_COPY);
  expectVictory("bo has left");
  // No receiveMap for bo this time: he is matched but never enters the duel.
  begin();
  expectVictory("bo never came");
}

TEST_F(TrialServerTest, InADuelNoPetDefeatsAnEqualInHalfAMinute) {
  constexpr int HIGHEST_STAGE = 30;
  for (auto* player : {&anna, &bo}) player->send(MessageType::ZX_MATCH_BEGIN);
  waitForMatch();
  for (auto* player : {&anna, &bo}) player->receiveMap();
  waitForFight(anna);
  auto& rival = *world.player(bo.id);
  // The stage is written straight into anna's companion state, so the limit is tested with the
  // strongest pet and not with the one she starts with.
  world.feature<sandbox::Companions>().stateOf(*world.player(anna.id), CompanionKind::pet).stage = HIGHEST_STAGE;
  // The rival is put on anna's own spot, so distance cannot be the reason for little damage.
  rival.place = world.player(anna.id)->place;
  for (int second = 0; second < 30; ++second) {
    anna.send(MessageType::PET_ATTACK, {bo.id, SceneObjType::player, CompanionFacts::PET_DEFAULT_SKILL_ID, rival.place.x, rival.place.y});
    clock.advance(1000);
  }
  // Both bounds matter. The upper one proves that the pet hits at all, the lower one that thirty
  // seconds of attacks take less than half: with 1000 maximum health, the rival must end between
  // 501 and 999.
  EXPECT_LT(rival.hp, rival.powers.maxHP);
  EXPECT_GT(rival.hp, rival.powers.maxHP / 2);
}

TEST_F(TrialServerTest, APlayerOutOfTheContestIsAwardedWhileTheOthersFightOn) {
  for (auto* player : {&anna, &bo}) player->send(MessageType::STARCRAFT_MATCHING);
  waitForMatch();
  for (auto* player : {&anna, &bo}) player->receiveMap();
  waitForFight(anna);
  auto award = [](FakePlayer& player) { return player.receive(MessageType::COPY_DEFENCEDAWARD); };
  auto& fallen = *world.player(bo.id);
  // Before each of the three deaths bo has no award yet, so the award can only follow the loss of
  // the third life.
  for (int life = 0; life < 3; ++life) {
    EXPECT_FALSE(award(bo)) << life;
    fallen.hp = 0;
    // The hook is called by hand with anna as the killer, which credits her with the victories
    // that later raise her award.
    world.callHook(&sandbox::Feature::onPlayerDied, fallen, *world.player(anna.id));
  }
  auto ofBo = award(bo);
  EXPECT_TRUE(ofBo);
  // Anna is still fighting, so her award must not come together with bo's; she receives it after
  // her own exit.
  EXPECT_FALSE(award(anna));
  waitForExit(bo);
  ASSERT_TRUE(runOf(anna));
  waitForExit(anna);
  auto ofAnna = award(anna);
  ASSERT_TRUE(ofBo);
  ASSERT_TRUE(ofAnna);
  EXPECT_GT(ofAnna->copper, ofBo->copper) << "victories pay more";
}

// Anna fights in the new week before bo is back. Bo still gets the award for rank 2 of the old week.
TEST_F(TrialServerTest, TheContestIsAwardedByThePlacesAtTheEndOfItsWeek) {
  // Lets the given players enter one contest and credits each with the stated number of victories
  // by reporting the death of the same bot again and again.
  auto fight = [&](std::vector<std::pair<FakePlayer*, int>> victories) {
    for (auto [player, count] : victories) player->send(MessageType::STARCRAFT_MATCHING);
    waitForMatch();
    for (auto [player, count] : victories) player->receiveMap();
    waitForFight(anna);
    auto& zone = runOf(anna)->zone;
    // Ids from FIRST_BOT_ID upwards belong to bots, so this never picks anna or bo as the victim.
    auto& rival = *std::ranges::find_if(zone.players, [](auto& each) { return each.first >= sandbox::FIRST_BOT_ID; })->second;
    for (auto [player, count] : victories)
      for (int victory = 0; victory < count; ++victory) world.callHook(&sandbox::Feature::onPlayerDied, rival, *world.player(player->id));
    for (auto [player, count] : victories) {
      waitForExit(*player);
      player->receiveMap();
    }
  };
  // The large, clearly different counts fix the order of the old week: anna first, bo second.
  fight({{&anna, 300}, {&bo, 200}});
  // Bo is gone before the week ends, so his award cannot be delivered at the change of the week
  // and has to wait for his login.
  world.removePlayer(*world.player(bo.id));
  anna.dropMessages();
  clock.skipDays(7);
  clock.advance(1000);
  EXPECT_EQ(receiveLetter(anna, "跨服争霸奖励"), "你参加的跨服争霸已经结束，你名列第1名。");
  // Gives the new week its own ranking before bo returns. Reading the current places at his login
  // would then give a wrong answer.
  fight({{&anna, 1}});
  FakeClient later{clock, SERVER};
  later.login("bo", bo.id);
  EXPECT_EQ(receiveLetter(later, "跨服争霸奖励"), "你参加的跨服争霸已经结束，你名列第2名。");
}

// Anna takes rank 1 on the next day, before bo is back. Bo still gets the award for rank 1 of the day before.
TEST_F(TrialServerTest, ALadderIsAwardedByThePlacesAtTheEndOfTheDay) {
  // Raises the player's combat power so far that the fight is won, then challenges the given
  // holder of rank 1.
  auto takeFirstFrom = [&](int64_t holder, FakePlayer& player) {
    world.player(player.id)->powers.otherCombat = 100'000'000;
    player.send(MessageType::ARENA_FIGHT, {ArenaKind::honour, holder, 1});
    clock.advance(100);
  };
  auto awardedPlace = [](FakeClient& player) {
    player.dropMessages();
    player.send(MessageType::ARENA_INFO, {ArenaKind::honour});
    return player.expect(MessageType::ARENA_INFO).awardRank;
  };
  // The last bot of the roster holds rank 1 when the world starts, which makes it the first
  // opponent.
  takeFirstFrom(world.bots.roster().back().id, bo);
  world.removePlayer(*world.player(bo.id));
  clock.skipDays(1);
  clock.advance(1000);
  takeFirstFrom(bo.id, anna);
  // Anna stands first now, but she was not first when the day ended, so no award for rank 1 may be
  // shown to her.
  EXPECT_NE(awardedPlace(anna), 1);
  bo.login("bo", bo.id);
  EXPECT_EQ(awardedPlace(bo), 1);
}

TEST_F(TrialServerTest, AHeroBeatenByAnUnrankedOneFallsOnePlaceAndHearsOfIt) {
  auto win = [&](FakePlayer& player, int64_t holderId) {
    world.player(player.id)->powers.otherCombat = 100'000'000;
    player.send(MessageType::ARENA_FIGHT, {ArenaKind::honour, holderId, 1});
    clock.advance(100);
  };
  win(bo, world.bots.roster().back().id);
  // Discards the messages about bo's own victory, so the two checks below see only what anna's
  // victory causes.
  bo.dropMessages();
  win(anna, bo.id);
  // Anna had no rank to swap, so bo moves from 1 to 2 and does not drop out of the ladder. He gets
  // both a text and a fresh arena state without asking.
  EXPECT_EQ(bo.expect(MessageType::SYS_MESS).text, "安娜在荣誉竞技中胜了你，你降到第2名");
  EXPECT_EQ(bo.expect(MessageType::ARENA_INFO).rank, 2);
}

TEST_F(TrialServerTest, ThePlayerHearsWhenAnArenaAttemptHasRecovered) {
  bo.send(MessageType::ARENA_FIGHT, {ArenaKind::honour, world.bots.roster().back().id, 1});
  clock.advance(100);
  bo.dropMessages();
  // The extra minute makes up for the integer division and carries the clock past the moment of
  // recovery.
  passMinutes(ArenaInfo::ATTEMPT_RECOVERY_SECONDS / 60 + 1);
  auto state = bo.receive(MessageType::ARENA_INFO);
  ASSERT_TRUE(state);
  // One attempt was spent and one has come back, so the number is 5 again; the message arrives
  // without a request.
  EXPECT_EQ(state->times, 5);
}

TEST_F(TrialServerTest, AHeroWhoWinsALowerPostKeepsTheBetterOne) {
  auto& copies = world.feature<sandbox::Copies>();
  // Pairs of the post won and the post held afterwards; a smaller number is better. Winning 3
  // while holding 2 changes nothing, and winning 1 replaces 2.
  for (auto [won, held] : {std::pair{2, 2}, {3, 2}, {1, 1}}) {
    auto* run = copies.enter(*world.player(anna.id), CopyId::MOBANG, won);
    ASSERT_TRUE(run);
    copies.endRun(*run, sandbox::Run::won);
    EXPECT_EQ(anna.expect(MessageType::DV_RESULT).value, held);
    copies.leave(*world.player(anna.id));
    // Resets the dungeon so that the next round of the loop can enter it again.
    anna.send(MessageType::DV_RESET_TIME, {CopyId::MOBANG});
    clock.advance(100);
  }
}

TEST_F(TrialServerTest, AHeroWhoLosesAPostWhileOnlineIsToldAtOnceAndByLetter) {
  auto& copies = world.feature<sandbox::Copies>();
  for (auto* winner : {&anna, &bo}) {
    // In bo's round this throws away the messages of anna's own victory, so the DREVORANK_CHANGE
    // read below is the one about her loss.
    anna.dropMessages();
    auto* run = copies.enter(*world.player(winner->id), CopyId::MOBANG, 1);
    ASSERT_TRUE(run);
    copies.endRun(*run, sandbox::Run::won);
  }
  EXPECT_EQ(anna.expect(MessageType::DREVORANK_CHANGE).name, world.hero(bo.id)->name);
  EXPECT_NE(receiveLetter(anna, "神职易主"), "");
}

TEST_F(TrialServerTest, EachDuelCostsATryUntilTheFreeHoursBegin) {
  // One minute before 20:00, when the free hours begin; both duels must be started within it to
  // cost a try.
  advanceTo(20 * sandbox::World::SECONDS_PER_HOUR - 60);
  // The day starts with 5 tries, and leaving a duel early does not give the try back, so 4 and
  // then 3 remain.
  for (int left : {4, 3}) {
    bo.send(MessageType::ZX_MATCH_BEGIN);
    waitForMatch();
    bo.send(MessageType::QUIT_COPY);
    bo.receiveMap();
    bo.dropMessages();
    bo.send(MessageType::ZX_INFO);
    EXPECT_EQ(bo.expect(MessageType::ZX_INFO).time, left);
  }
  // Bo sends no request after the hour has struck, so the answer below must be pushed to him.
  advanceTo(20 * sandbox::World::SECONDS_PER_HOUR);
  EXPECT_EQ(bo.expect(MessageType::ZX_INFO).time, 5) << "an open page is told the new number too";
}

TEST_F(TrialServerTest, NoDuelBeginsForAPlayerWhoHasLostTheConnection) {
  bo.send(MessageType::ZX_MATCH_BEGIN);
  clock.advance(1000);
  // A second client logs in under bo's id while his search is running. It enters the map but does
  // not search, so the old search must have ended with the old connection.
  FakeClient again{clock, SERVER};
  again.login("bo", bo.id);
  again.send(MessageType::MAP_ENTER, {-1});
  again.send(MessageType::MAP_ROUND_INFO);
  waitForMatch();
  EXPECT_FALSE(world.feature<sandbox::Copies>().runOf(*world.player(bo.id)));
}

TEST_F(ReturningHeroTest, UnclaimedArenaAwardsAreMailedInOneLetterForUpToAWeek) {
  constexpr auto KIND = ArenaKind::honour;
  anna->send(MessageType::ARENA_RANK, {KIND});
  auto rival = anna->expect(MessageType::ARENA_RANK).entries.back();
  // One fight is enough to put anna on the ladder; from then on each day brings an award that she
  // never claims.
  anna->send(MessageType::ARENA_FIGHT, {.kind = KIND, .userId = rival.userId, .rank = rival.rank});
  for (int day = 1; day <= 9; ++day) {
    comeBackAfter(1);
    auto letters = anna->expect(MessageType::LETTER_UPDATE).letters;
    std::erase_if(letters, [](auto& letter) { return letter.title != "排名奖励"; });
    // Exactly one letter each day shows that the awards are gathered in one and not sent as a
    // growing pile.
    ASSERT_EQ(letters.size(), 1u);
    // The sum grows by 500 a day and stops after seven: 1500 on day 3, 3500 on day 7, and still
    // 3500 on day 9.
    EXPECT_EQ(letters[0].goods.at(0).count, std::min(day, 7) * 500) << day;
    EXPECT_NE(letters[0].content.find("经验×" + std::to_string(std::min(day, 7) * 1'120'000)), std::string::npos)
        << "the text names the experience, because it is too much for the count of an item";
  }
}

}  // namespace
