// The level at which a hero is first told of a promotion. Otherwise the client would show a dozen icons at once at level 20.
#pragma once

namespace sandbox::IntroducedAt {

enum : int { dailyWheel = 24, washGold = 28, spendingGift = 33, rechargeGift = 37, pointsMall = 41, goldWheel = 44, rechargeRank = 48 };

}
