#pragma once
#include "core/career.h"
// What a new hero gets on the welcome screen: money, and a higher strength level for the first weapon.

namespace WelcomeGift {
constexpr int STRENGTH_LEVEL = 3, BOUND_GOLD = 200, COPPER = 100000;
constexpr int weapon(BaseCareer career) { return 100100 + 10000 * career; }
}  // namespace WelcomeGift
