#pragma once
// Disconnect tests: under any screen the connection may be lost, the player logged out, or the game closed. Afterwards the same hero can
// log in again, nothing covers the login screen, and no state of the first hero leaks to the next.
#include <filesystem>

#include "tour/kit/leg.h"

namespace tour {

void cutAtStation();  // as the options say; aside, so that the leg goes on

// What a new hero sees and sends in a client that nobody has played much with: the measure for the next hero.
struct Newcomer {
  static const Leg LEG;                                       // finds it out, before all other legs
  static void remember(const std::filesystem::path& folder);  // that it has left
};

}  // namespace tour
