/*
 * Watches the bots that fill maps, partly through the messages a human client receives and partly
 * through the server's own state. Each test first sets up the bots or takes one from the roster,
 * then lets simulated time pass so that they walk, hunt or talk. The checks cover replacement,
 * repeated chat lines, giving way to humans and shared names.
 */
#include "protocol/chat.h"
#include "protocol/system.h"
#include "sandbox/fight/fight.h"
#include "tests/sandbox/small_world_test.h"

namespace {

TEST_F(SmallWorldTest, BotsWalkHuntAndTalk) {
  game.world.bots.botsPerMap = 4;
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::JUMP_MAP, {MEADOW});
  auto around = anna.receiveMap();
  ASSERT_TRUE(around);
  // The list includes anna herself, so more than one means that at least one bot is there.
  EXPECT_GT(around->players.size(), 1u);
  EXPECT_TRUE(anna.receive(MessageType::PLAYER_MOVE, 60000));
  EXPECT_TRUE(anna.receive(MessageType::CHAT, 300000));

  for (auto& one : game.world.bots.roster()) game.world.bots.removeFromMap(one.id);
  anna.dropMessages();
  anna.send(MessageType::JUMP_MAP, {MEADOW});
  EXPECT_GT(anna.receiveMap()->players.size(), 1u) << "other bots have taken their place";
}

TEST_F(SmallWorldTest, BotsRepeatNoChatLineWithinTwentyMinutes) {
  constexpr int64_t MINUTE_MS = 60'000;
  game.world.bots.botsPerMap = 20;
  FakePlayer anna(clock, "anna", "安娜");
  std::map<std::string, int64_t> heardAtMs;
  for (int minute = 0; minute < 120; ++minute) {
    // The heartbeat keeps the connection alive through two simulated hours in which anna does
    // nothing else.
    anna.send(MessageType::ACCOUNT_HEARTBEAT);
    clock.advance(MINUTE_MS, 1000);
    while (auto line = anna.receive(MessageType::CHAT, 0)) {
      // For a known line try_emplace keeps the earlier time, so the gap is measured before it is
      // overwritten below. Times are read once a minute: a line heard at minute 5 may return at
      // minute 25, but not at 24.
      auto [heard, isNew] = heardAtMs.try_emplace(line->message, clock.ms);
      EXPECT_TRUE(isNew || clock.ms - heard->second >= 20 * MINUTE_MS) << line->message;
      heard->second = clock.ms;
    }
  }
  EXPECT_GT(heardAtMs.size(), 30u);
}

TEST_F(SmallWorldTest, BotsLeaveAMonsterToTheHumanPlayerWhoAttacksIt) {
  game.world.bots.botsPerMap = 4;
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::JUMP_MAP, {MEADOW});
  ASSERT_TRUE(anna.receiveMap());
  auto& player = *game.world.player(anna.id);
  auto& hares = player.zone->monsters;
  auto& hunter = *std::ranges::find_if(player.zone->players, [](auto& each) { return each.first >= sandbox::FIRST_BOT_ID; })->second;
  for (auto& [id, hare] : hares) {
    hare.hp = hare.powers.maxHP = 100'000;
    // Place, home and path move together, so that the hares stay beside the hunter instead of
    // walking back. Their large health lets the prey outlive the bot's first blows.
    hare.place = hare.home = hunter.place;
    hare.walk.path = {hare.place};
  }
  auto hunted = [&] { return std::ranges::find_if(hares, [](auto& each) { return each.second.targetId >= sandbox::FIRST_BOT_ID; }); };
  for (int seconds = 0; seconds < 300 && hunted() == hares.end(); ++seconds) clock.advance(1000);
  ASSERT_NE(hunted(), hares.end());
  auto& prey = hunted()->second;
  game.world.fight.strike({player, *sandbox::Fight::basicAttackOf(Career{1})}, {&prey}, prey.place);
  EXPECT_EQ(prey.targetId, anna.id);
  int left = prey.hp;
  clock.advance(6000);  // longer than bots pause between two blows
  EXPECT_EQ(prey.hp, left);
}

TEST_F(SmallWorldTest, AHeroIsFoundByNameEvenIfABotHasTheSameName) {
  std::string name = game.world.bots.roster()[0].name;
  auto* hero = game.world.store.create("anna", 1, name, Career{1}, 0);
  EXPECT_EQ(game.world.heroNamed(name), hero);
}

}  // namespace
