/*
 * Enters a realm, stays longer for gold, leaves, and comes back both with and without paying
 * again. One scenario checks prices, time limits and a late answer of the server, the other that a
 * new hero is too weak to enter.
 */
#include "data/static/copies/copy_id.h"
#include "protocol/items.h"
#include "sandbox/sandbox.h"
#include "tour/kit/copies.h"

namespace tour {

SCENARIO(realms) {
  open("mapBtn/mapBtn");
  screenshot("world_map", "30分钟");
  tap("skyDreamland");
  screenshot("list", "realm4");
  tap("help_btn_Copy0");
  screenshot("drops", "ArenaRankAwardPanel");
  tap("ArenaRankAwardPanel/closeBtn");
  tap("realm5/bg");
  waitForNotice("战力不足");
  tap("realm1/bg");
  waitForCopy(CopyId::SKYDREAMLAND);
  screenshot("inside", "浮云幻境(1)");
  winUntil([] { return hasExchanged(MessageType::TARGET_DROPITEM_ADD); });
  tap("hangup_btn");
  waitSeconds(1);

  auto before = purse();
  advanceClock(30 * MINUTES);
  screenshot("time_is_up", "继续停留");
  // Pays for 30 more minutes. When these are over too, the next offer is declined and the visit
  // ends.
  int64_t price = confirmPrice();
  waitForNotice(texts("common.btnlabel34"));
  EXPECT_SOON_EQ(purse().gold, before.gold - price);
  advanceClock(30 * MINUTES);
  decline();
  advanceClock(20);
  waitForEndOfCopy();

  auto comeBack = [] {
    server().injectedFaults.delayMs = 400;  // the player taps before the list of the remaining times has arrived
    open("mapBtn/mapBtn");
    tap("skyDreamland");
    tap("realm1/bg");
  };
  comeBack();
  // Adds the second payment to the first, so that the later check covers both and shows that the
  // third entry cost nothing.
  price += confirmPrice();
  server().injectedFaults = {};
  waitForCopy(CopyId::SKYDREAMLAND);
  leaveCopy();
  comeBack();
  server().injectedFaults = {};
  waitForCopy(CopyId::SKYDREAMLAND);
  EXPECT_SOON_EQ(purse().gold, before.gold - price);  // returning was free, because the time bought before was not used up
  leaveCopy();
  // Four minutes before midnight the realm can't be entered, and the notice names 10:00.
  advanceClockTo(23, 56);
  open("mapBtn/mapBtn");
  tap("skyDreamland");
  waitForNotice("10:00");
}

SCENARIO(too_weak_for_realms, .server = Start::first) {
  open("mapBtn/mapBtn");
  tap("skyDreamland");
  tap("realm1/bg");
  waitForNotice("战力不足");
  waitFor("realm1");
}

}  // namespace tour
