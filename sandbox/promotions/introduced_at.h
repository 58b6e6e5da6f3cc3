// The hero level from which the server offers each promotion. The levels differ, so that the icons do not all appear at level 20.
#pragma once

namespace sandbox::IntroducedAt {

enum : int { dailyWheel = 24, washGold = 28, spendingGift = 33, rechargeGift = 37, pointsMall = 41, goldWheel = 44, rechargeRank = 48 };

}
