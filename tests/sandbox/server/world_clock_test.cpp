/*
 * Checks that world time follows the machine's clock but does not run backwards with it.
 */
#include "sandbox/server/world_clock.h"

#include <gtest/gtest.h>

namespace {

TEST(WorldClock, GoesOnWhenTheMachinesClockIsSetBack) {
  sandbox::WorldClock clock;
  struct Case {
    int64_t machine, steady, world;
  };
  // When the machine falls from 9000 to 1010, the steady clock's 10 are added, giving 9010; 9500
  // is ahead again and is taken.
  for (auto [machine, steady, world] : {Case{9000, 50, 9000}, {1010, 60, 9010}, {1020, 70, 9020}, {9500, 80, 9500}, {9510, 90, 9510}})
    EXPECT_EQ(clock.update(machine, steady), world);
}

}  // namespace
