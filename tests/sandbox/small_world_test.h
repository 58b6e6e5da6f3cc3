#pragma once
#include "sandbox/bots/bots.h"
#include "tests/sandbox/fake_player.h"
#include "tests/sandbox/small_world.h"

// A test in the small world, without bots.
struct SmallWorldTest : testing::Test, SmallWorld {
  sandbox::Sandbox game;
  Clock clock{game};
  sandbox::World& world = game.world;
  SmallWorldTest() { world.bots.botsPerMap = 0; }
};

// A test with one hero in the small world, for requests that the tour, which plays by taps, cannot send, because the client refuses them or
// has no button for them.
struct SmallWorldHeroTest : SmallWorldTest {
  static constexpr ServerTime FAR_FUTURE{INT32_MAX};
  FakePlayer anna{clock, "anna", "安娜"};
  sandbox::Player& player = *world.player(anna.id);

  // Sends a request and returns by how much it changes the number of these goods that anna owns.
  template <class Request>
  int64_t gainBy(ClientMessage<Request> type, const std::type_identity_t<Request>& request, int templateId = POTION) {
    int64_t before = world.countOwned(player.hero, templateId);
    anna.dropMessages();
    anna.send(type, request);
    clock.advance(100);
    return world.countOwned(player.hero, templateId) - before;
  }
  void setDayOfServer(int day) { player.hero.createdAt = world.now() - (day - 1) * sandbox::World::SECONDS_PER_DAY; }
};
