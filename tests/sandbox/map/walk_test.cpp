#include "sandbox/map/travel.h"
#include "tests/sandbox/small_world_test.h"

namespace {

TEST_F(SmallWorldTest, StepsMayArriveLateAndAllAtOnceButNobodyLeaps) {
  constexpr int AT_ONCE = 1'000'000;  // px a second
  FakePlayer anna(clock, "anna", "安娜");
  auto& hero = *game.world.player(anna.id);
  clock.advance(15000);  // the connection stalls
  anna.walk({{600, 200}, {600, 1000}, {200, 1000}, {200, 200}, {800, 200}}, AT_ONCE);
  clock.advance(1000);
  EXPECT_EQ(hero.place, anna.place);

  game.world.travel.relocate(hero, {200, 1000});
  clock.advance(10000);                                       // and again
  anna.send(MessageType::PLAYER_MOVE_STEP, {{600, 800}, 0});  // sent before the client knows that the hero was moved
  clock.advance(100);
  EXPECT_EQ(hero.place.y, 1000);
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());

  clock.advance(20000);
  anna.send(MessageType::PLAYER_MOVE_STEP, {{780, 1000}, 0});
  clock.advance(100);
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>{"安娜 is faster than it can be"});
}

}  // namespace
