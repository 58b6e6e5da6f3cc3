/*
 * Checks by a record of steps when a module is made, entered and destroyed, and by captured log
 * lines what happens if nothing listens to an event.
 */
#include "core/modules.h"

#include <gtest/gtest.h>

#include "core/game.h"
#include "tests/support/log_capture.h"

namespace {
constexpr BusEvent<> WORLD{1}, NOTHING{7};
std::string steps;

struct Kept {
  ~Kept() { steps += "kept ends "; }
};
struct World {
  World() { steps += "made "; }
  ~World() { steps += "world ends "; }
  void enter() { steps += "entered "; }
};
}  // namespace

TEST(Modules, AreCreatedWhenFirstOpenedAndDestroyedBeforeTheObjectsThatTheGameKeeps) {
  steps.clear();
  {
    Game game;
    modules().add<World>(WORLD, &World::enter);
    game.install<Kept>();
    // The second round finds the module already made, so "entered" is recorded twice but "made"
    // once.
    for (int times = 0; times < 2; ++times) modules().open(WORLD);
  }
  EXPECT_EQ(steps, "made entered entered world ends kept ends ");
}

TEST(Modules, OpeningSomethingWithoutAListenerIsLogged) {
  const LogCapture log;
  modules().open(NOTHING);
  EXPECT_EQ(log.lines(), std::vector<std::string>{"nothing opens on event 7"});
}
