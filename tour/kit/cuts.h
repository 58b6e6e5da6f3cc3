#pragma once
// What every feature must bear: under any of its screens the connection may be lost, or the player logged out. Then the same hero
// can come back, the login screen is free, and the next hero neither sees nor sends anything of the first.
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
