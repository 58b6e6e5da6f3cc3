/*
 * Plays dungeon visits through fake clients in a small world and checks what they cost, what they
 * pay and who shares them. Most tests send protocol messages or call the copies feature directly,
 * advance the simulated clock so that the world takes its steps, and then read the hero, the zone
 * or the next message. A run ties the heroes in a dungeon to its zone and its end time. Several
 * tests remove a player from the world and log in again, then compare addresses to see whether the
 * hero is back in the same run.
 */
#include "sandbox/copies/copies.h"

#include "data/static/copies/copy_template.h"
#include "protocol/copy_vote.h"
#include "protocol/mail.h"
#include "protocol/system.h"
#include "protocol/world.h"
#include "sandbox/bag/bag.h"
#include "sandbox/bots/bots.h"
#include "sandbox/copies/dungeon_bots.h"
#include "sandbox/fight/monsters.h"
#include "sandbox/team/teams.h"
#include "tests/sandbox/copies/small_dungeons_test.h"

namespace {

TEST_F(SandboxCopies, ATimedSweepCostsAnEntryAndPaysOnceWhenItIsOver) {
  auto& player = hero("anna");
  // The server echoes the message type when a sweep begins; no answer within the waiting time
  // counts as a refusal.
  auto start = [&] {
    anna.send(MessageType::COPY_SD_START, {ALONE, ALONE, 1});
    return anna.receive(MessageType::COPY_SD_START).has_value();
  };
  // Returns the copper gained by asking for the award, so 0 means that nothing was paid. The clock
  // must advance before the second reading, as the request is handled in a step of the world.
  auto fetch = [&] {
    int before = player.hero.copper;
    anna.send(MessageType::COPY_SD_AWARD, {ALONE});
    clock.advance(100);
    return player.hero.copper - before;
  };
  EXPECT_FALSE(start());  // the player has never won the dungeon
  // The victory is recorded directly, which spares the test a fight and leaves the day's entry for
  // the sweep.
  copies.recordVictory(player, *sandbox::missionAt(ALONE, 1));
  EXPECT_TRUE(start());
  EXPECT_EQ(fetch(), 0);

  // The hero owns exactly the one gold that finishing at once costs, so a balance of 0 afterwards
  // proves the price. Older messages are dropped because expect() could otherwise find a
  // COPY_SD_INFO sent before the sweep was finished.
  player.hero.gold = 1;
  anna.dropMessages();
  anna.send(MessageType::COPY_SD_FAST, {ALONE});
  EXPECT_EQ(anna.expect(MessageType::COPY_SD_INFO, 2000).sweeps.at(0).state, 0);
  EXPECT_EQ(player.hero.gold, 0);
  EXPECT_EQ(fetch(), 77);
  EXPECT_EQ(fetch(), 0);
  EXPECT_FALSE(start());  // the day's only attempt is used up
}

TEST_F(SandboxCopies, TheWheelGivesNoPrizeOfAnotherCareer) {
  auto& player = hero("anna");
  // Turns 1 into 2, 2 into 3 and 3 into 1, so the result always differs from the hero's own
  // career.
  BaseCareer otherCareer{player.hero.baseCareer() % 3 + 1};
  fill(*allTemplates::copyPlateTemplateList,
       {{.id = ALONE,
         .items = {{.templateId = SmallWorld::SWORD, .count = 1, .career = otherCareer}, {.templateId = SmallWorld::POTION, .count = 2}}}});
  // One spin could hit the potion by luck. If both prizes were equally likely, 20 spins without a
  // sword would happen about once in a million times.
  for (int i = 0; i < 20; ++i) EXPECT_EQ(copies.spinWheel(player.hero, ALONE).at(0).goodsTemplateId, SmallWorld::POTION);
}

TEST_F(SandboxCopies, ArePrivateUnlessSharedAndCountEntries) {
  // Two heroes who enter ALONE must get a zone each, while OPEN_TO_ALL must bring them into the
  // same one. Both leave at the end of a pass, so the next one starts outside.
  for (auto [copyId, together] : {std::pair{ALONE, false}, {OPEN_TO_ALL, true}}) {
    for (auto* client : {&anna, &ben}) enterCopy(*client, copyId);
    EXPECT_EQ(hero("anna").zone == hero("ben").zone, together);
    EXPECT_EQ(hero("anna").zone->monsters.size(), 1u);  // without the monsters that live on the map
    for (auto* client : {&anna, &ben}) quitCopy(*client);
    EXPECT_EQ(hero("anna").hero.mapId, SmallWorld::CITY);
    EXPECT_EQ(hero("anna").hero.backMapId, 0) << "otherwise the next dungeon or login would lead to this place again";
  }
  // Anna has already used her entry to ALONE in the loop. The MAP_ENTER messages of those visits
  // must be dropped, or one of them would look like a successful second entry.
  anna.dropMessages();
  anna.send(MessageType::ENTER_COPY, {ALONE});
  EXPECT_FALSE(anna.receive(MessageType::MAP_ENTER));
}

TEST_F(SandboxCopies, AHeroInADungeonIsToldWhyAnotherDungeonDoesNotOpen) {
  auto isTold = [&] {
    anna.dropMessages();
    anna.send(MessageType::ENTER_COPY, {OPEN_TO_ALL});
    return anna.receive(MessageType::SYS_MESS).has_value();
  };
  anna.send(MessageType::ENTER_COPY, {ALONE});
  EXPECT_FALSE(isTold()) << "a second tap while the map loads gets no message";
  // With this message the client reports that it has loaded the map. Only from then on is a
  // request for another dungeon answered with an explanation.
  anna.send(MessageType::MAP_ROUND_INFO);
  EXPECT_TRUE(isTold());
}

TEST_F(SandboxCopies, LootLeftOnTheGroundIsGivenToItsOwnerOnLeaving) {
  for (auto* client : {&anna, &ben}) enterCopy(*client, OPEN_TO_ALL);
  auto swords = [&](const char* name) { return world.bag.count(hero(name).hero, SmallWorld::SWORD); };
  // The drop names anna as its owner but lies in a zone that she shares with ben. He leaves first,
  // while it is still there, so the test would notice if loot went to whoever leaves.
  hero("anna").zone->drops[1] = {1, SmallWorld::SWORD, 1, hero("anna").id, {600, 600}, world.nowMs};
  clock.advance(61000);  // outside, the drops would be gone by now
  quitCopy(ben);
  EXPECT_EQ(swords("ben"), 0);
  quitCopy(anna);
  EXPECT_EQ(swords("anna"), 1);
}

TEST_F(SandboxCopies, ATeamEntersWhenAllAgreeAndItsBotsFightToo) {
  for (int64_t mate : {hero("ben").id, sandbox::FIRST_BOT_ID}) world.feature<sandbox::Teams>().unite(hero("anna").id, mate);
  for (int copyId : {ALONE, OPEN_TO_ALL}) {
    anna.send(MessageType::COPY_ENTER_APPLY, {copyId});
    EXPECT_FALSE(ben.receive(MessageType::COPY_ENTER_APPLY)) << "there is no vote on a copy that is not for teams";
  }
  // Two votes fail, one by ben's refusal and one by anna's own, and the third succeeds. The check
  // at the start of each pass shows that the refusal before it opened no run.
  for (auto [voter, answer] : {std::pair{&ben, CopyVote::refuses}, {&anna, CopyVote::refuses}, {&ben, CopyVote::agrees}}) {
    EXPECT_FALSE(copies.runOf(hero("anna")));
    ben.dropMessages();  // the message that the previous vote was called off
    anna.send(MessageType::COPY_ENTER_APPLY, {FOR_A_TEAM});
    EXPECT_EQ(ben.expect(MessageType::COPY_ENTER_APPLY).members.size(), 2u);
    voter->send(MessageType::COPY_ENTER_AGREE, {answer, FOR_A_TEAM, 1});
    EXPECT_EQ(ben.expect(MessageType::COPY_ENTER_AGREE).member.nick, voter == &ben ? "ben" : "anna");
    clock.advance(2000);
  }
  for (auto* client : {&anna, &ben}) enterMap(*client);
  int copper = hero("ben").hero.copper;
  // Only the bot fights here, and how long it walks to the monster depends on chance.
  EXPECT_GT(ben.expect(MessageType::COPY_MAXMISSION, 300000).maxMission, FOR_A_TEAM);
  // Ben gets the full award although he has not struck a blow.
  EXPECT_EQ(hero("ben").hero.copper, copper + 77);
  EXPECT_EQ(ben.expect(MessageType::QUIT_COPY, 100'000).copyId, FOR_A_TEAM) << "after a while, all who are still inside are sent out";
  EXPECT_FALSE(world.player(sandbox::FIRST_BOT_ID));
}

TEST_F(SandboxCopies, AnEventCostsAnEntryOnlyIfTheCutOffPlayerReturnsOrHasGainedSomething) {
  // Looks the hero up by name in the world's records, because the count is also needed while the
  // player is removed from the world.
  auto left = [&](const char* name = "anna") {
    return copies.entriesLeft(*world.heroNamed(name), *allTemplates::copyTemplateList->getTemplate(OPEN_TO_ALL));
  };
  enterCopy(anna, OPEN_TO_ALL);
  // The reference is used after anna has been removed, so the run has to outlive the absence of
  // its only player.
  auto& run = *copies.runOf(hero("anna"));
  // Nothing has been gained yet, so the entry is given back, and 1 is left. Her return to the same
  // run takes it again, which leaves 0.
  world.removePlayer(hero("anna"));
  EXPECT_EQ(left(), 1);
  logInAgain("anna");
  EXPECT_EQ(copies.runOf(hero("anna")), &run);
  EXPECT_EQ(left(), 0);
  // A single copper is enough of a gain to keep the entry spent, and so is the kill credited to
  // ben below.
  copies.giveLoot(run, hero("anna"), {sandbox::copper(1)});
  enterCopy(ben, OPEN_TO_ALL);
  world.callHook(&sandbox::Feature::onMonsterKilled, *copies.spawn(run, {.monsterId = SmallWorld::HARE}, {}), hero("ben"));
  for (auto* name : {"anna", "ben"}) {
    world.removePlayer(hero(name));
    EXPECT_EQ(left(name), 0);
  }
}

TEST_F(SandboxCopies, ARoundThatBeganYesterdayTakesNoEntryOfToday) {
  int64_t night = secondsSince1970(world.endOfToday());
  // Jumps to the given second in one step instead of playing the time between. Both clients send a
  // heartbeat first, so that they do not seem silent for the whole jump.
  auto passTo = [&](int64_t second) {
    for (auto* client : {&anna, &ben}) client->send(MessageType::ACCOUNT_HEARTBEAT);
    clock.ms = second * 1000;
    game.step(clock.ms);
  };
  passTo(night - 60);
  enterCopy(anna, OPEN_TO_ALL);
  // The round begins a minute before midnight, and anna returns one and two minutes after it. The
  // second return shows that the first has not turned the round into one of today.
  for (int64_t returns : {night + 60, night + 120}) {
    world.removePlayer(hero("anna"));
    passTo(returns);
    logInAgain("anna");
    EXPECT_TRUE(copies.runOf(hero("anna")));
    EXPECT_EQ(copies.progress(hero("anna")).entriesToday[OPEN_TO_ALL], 0);
  }
}

TEST_F(SandboxCopies, ALatecomerGetsANewRoundInsteadOfTheLastSecondsOfTheOldOne) {
  enterCopy(anna, OPEN_TO_ALL);
  // With 30 seconds left in anna's round, an end more than 60 seconds away can only belong to
  // another round.
  copies.runOf(hero("anna"))->endsAt = world.now() + 30;
  enterCopy(ben, OPEN_TO_ALL);
  EXPECT_GT(copies.runOf(hero("ben"))->endsAt, world.now() + 60);
}

TEST_F(SandboxCopies, APrivateDungeonIsUnchangedWhenTheCutOffPlayerReturns) {
  enterCopy(anna, ALONE);
  auto& run = *copies.runOf(hero("anna"));
  auto left = [&] { return world.secondsUntil(run.endsAt); };
  int before = left();
  hero("anna").hp = 7;
  world.removePlayer(hero("anna"));
  // She returns 100 seconds before the dungeon would be given up. The time left may differ by 3
  // seconds at most, so the dungeon's clock must stand still while nobody is inside.
  clock.advance(LOST_AFTER_MS - 100'000);
  logInAgain("anna");
  ASSERT_EQ(copies.runOf(hero("anna")), &run);
  EXPECT_NEAR(left(), before, 3);
  EXPECT_LT(hero("anna").hp, hero("anna").powers.maxHP);
  EXPECT_EQ(copies.progress(hero("anna")).entriesToday[ALONE], 1);

  world.removePlayer(hero("anna"));
  clock.advance(LOST_AFTER_MS + 100'000);
  logInAgain("anna");
  EXPECT_FALSE(copies.runOf(hero("anna"))) << "the dungeon is not kept for ever";
}

TEST_F(SandboxCopies, EnemiesComeFromTheOtherEndOfADungeon) {
  enterCopy(anna, ALONE);
  auto& player = hero("anna");
  // The hero is placed before the enemies are awaited and does not move afterwards. The distance
  // can therefore shrink below 150 only if the enemy walks up to him.
  player.place = {1950, 300};
  clock.waitUntil([&] { return !player.zone->monsters.empty(); });
  auto& enemy = player.zone->monsters.begin()->second;
  EXPECT_GT(sandbox::distance(enemy.place, player.place), 150);
  clock.waitUntil([&] { return sandbox::distance(enemy.place, player.place) < 150; });
}

TEST_F(SandboxCopies, AHeroWhoDiesAndIsCutOffIsAliveAfterwards) {
  // Lets a hero die in a dungeon, logs in again and returns the health in per cent, so 60 of 120
  // gives 50. With lost set, the run has ended before the death, and the login must lead outside.
  auto lifeAfter = [&](FakeClient& client, const char* name, bool lost) {
    enterCopy(client, ALONE);
    if (lost) copies.endRun(*copies.runOf(hero(name)), sandbox::Run::lost);
    hero(name).hp = 0;
    logInAgain(name);
    EXPECT_EQ(copies.runOf(hero(name)) != nullptr, !lost);
    return hero(name).hp * 100 / hero(name).powers.maxHP;
  };
  EXPECT_NEAR(lifeAfter(anna, "anna", false), 50, 20);  // at the entrance of the dungeon; health returns a little on the way
  EXPECT_EQ(lifeAfter(ben, "ben", true), 100);          // outside, as after every dungeon
}

TEST_F(SandboxCopies, ACutOffPlayerReturnsToTheFriendsWhoFightOn) {
  // Opening the run and joining it directly skips the vote that a team would need.
  auto& run = *copies.openRun(FOR_A_TEAM);
  for (auto [client, name] : {std::pair{&anna, "anna"}, {&ben, "ben"}}) {
    copies.join(run, hero(name));
    enterMap(*client);
  }
  logInAgain("ben");
  EXPECT_EQ(copies.runOf(hero("ben")), &run);
  EXPECT_EQ(copies.progress(hero("ben")).entriesToday[FOR_A_TEAM], 1);
}

TEST_F(SandboxCopies, APlayerWhoWasCutOffBeforeTheVictoryAndStaysAwayGetsTheAwardByLetter) {
  auto& run = *copies.openRun(FOR_A_TEAM);
  for (auto [client, name] : {std::pair{&anna, "anna"}, {&ben, "ben"}}) {
    copies.join(run, hero(name));
    enterMap(*client);
  }
  // Ben is gone before the victory, and anna leaves after it, so nobody is inside when his time to
  // return runs out. His award of 77 copper must then reach him by letter.
  world.removePlayer(hero("ben"));
  copies.endRun(run, sandbox::Run::won);
  quitCopy(anna);
  clock.advance(LOST_AFTER_MS + 100'000);
  logInAgain("ben");
  EXPECT_FALSE(copies.runOf(hero("ben")));
  EXPECT_EQ(laterClients.back()->expect(MessageType::LETTER_UPDATE).letters.at(0).copper, 77);
}

TEST_F(SandboxCopies, ABotCanBeDismissedByItsOwnAttack) {
  enterCopy(anna, WITH_HELPER);
  // The second player is the helper, a bot. Anna never attacks here, so the blow that wins is the
  // helper's, and the victory removes him from the zone in the middle of his own attack.
  EXPECT_EQ(hero("anna").zone->players.size(), 2u);
  EXPECT_GT(anna.expect(MessageType::COPY_MAXMISSION, 100'000).maxMission, WITH_HELPER);
  EXPECT_EQ(hero("anna").zone->players.size(), 1u);
}

TEST_F(SandboxCopies, BotsEarnNothingAfterTheLastHumanHasLeft) {
  enterCopy(anna, OPEN_TO_ALL);
  auto& zone = *hero("anna").zone;
  auto& left = world.feature<sandbox::DungeonBots>().addBot(zone, hero("ben").hero, {});
  copies.leave(hero("anna"));
  // There is no expectation: the test passes if the hook copes with a kill by a bot in a run that
  // no human belongs to any more.
  world.callHook(&sandbox::Feature::onMonsterKilled, zone.monsters.begin()->second, left);
}

TEST_F(SandboxCopies, ABotOfTheOtherSideAttacksThePlayer) {
  enterCopy(anna, ALONE);
  auto& player = hero("anna");
  // Without monsters, only the opponent can lower the hero's health.
  player.zone->monsters.clear();
  player.side = 1;
  auto& opponent = world.feature<sandbox::DungeonBots>().addBot(*player.zone, hero("ben").hero,
                                                                {.side = 2, .place = {player.place.x - 300, player.place.y}});
  // The bot is made from ben's hero but needs an id of its own, as the real ben is in the same
  // world.
  EXPECT_NE(opponent.id, hero("ben").id);
  clock.waitUntil([&] { return player.hp < player.powers.maxHP; });
}

}  // namespace
