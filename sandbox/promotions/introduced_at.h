// The level at which a hero first hears of a promotion. The client would show them all at level 20, a dozen icons at once.
#pragma once

namespace sandbox::IntroducedAt {

enum : int { dailyWheel = 24, washGold = 28, spendingGift = 33, rechargeGift = 37, pointsMall = 41, goldWheel = 44, rechargeRank = 48 };

}
