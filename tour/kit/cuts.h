#pragma once
// Disconnect tests: under any screen the connection may be lost, the player logged out, or the game closed. Afterwards the same hero can
// log in again, nothing covers the login screen, and no state of the first hero leaks to the next.
#include <filesystem>

#include "tour/kit/leg.h"

namespace tour {

void cutAtStation();  // tries the cuts that the options ask for, in a copy of the process, so that the leg goes on

// What a new hero sees and sends in a client that was hardly used. After a cut, the next hero must not see or send anything else.
struct Newcomer {
  static const Leg LEG;                                       // finds this out; played before all other legs
  static void remember(const std::filesystem::path& folder);  // reads what LEG has written there
};

}  // namespace tour
