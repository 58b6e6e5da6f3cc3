#pragma once
// Tests interruptions at any screen: the connection is lost, the player is logged out, or the game is closed. Afterwards the same hero
// must be able to log in again, nothing may cover the login screen, and the next hero must not meet any state of the previous hero.
#include <filesystem>

#include "tour/kit/scenario.h"

namespace tour {

void testInterruptions();  // tries the interruptions that the options ask for, each in a forked process, so that the scenario can continue

// What a new hero sees and sends in a freshly started client. After an interruption, the next hero must not see or send anything else.
struct Newcomer {
  static const Scenario SCENARIO;                               // the scenario that records this in a file; played before all others
  static void loadTraces(const std::filesystem::path& folder);  // reads the file that SCENARIO has written to `folder`
};

}  // namespace tour
