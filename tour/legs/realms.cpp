/*
 * Enters the paid realms, buys more time, leaves and returns, and reads the purse to see what was
 * charged. A weak new hero is turned away in the second leg.
 */
#include "data/static/copies/copy_id.h"
#include "protocol/items.h"
#include "sandbox/sandbox.h"
#include "tour/kit/copies.h"

namespace tour {

LEG(realms) {
  open("mapBtn/mapBtn");
  station("world_map", "30分钟");
  tap("skyDreamland");
  station("list", "realm4");
  tap("help_btn_Copy0");
  station("drops", "ArenaRankAwardPanel");
  tap("ArenaRankAwardPanel/closeBtn");
  tap("realm5/bg");
  told("战力不足");
  tap("realm1/bg");
  arriveInCopy(CopyId::SKYDREAMLAND);
  station("inside", "浮云幻境（1）");
  winUntil([] { return spoken(MessageType::TARGET_DROPITEM_ADD); });
  tap("hangup_btn");
  pass(1);

  auto before = purse();
  jump(30 * MINUTES);
  station("time_is_up", "继续停留");
  confirm();
  told(texts("common.btnlabel34"));
  EXPECT_EQ(purse().gold, before.gold - 100);
  // The bought half hour has run out again. This time the hero declines, and 20 seconds later he
  // is put outside.
  jump(30 * MINUTES);
  decline();
  jump(20);
  arriveOutside();

  auto comeBack = [] {
    server().trouble.delay = 400;  // the player taps before the list of the remaining times has arrived
    open("mapBtn/mapBtn");
    tap("skyDreamland");
    tap("realm1/bg");
  };
  // The first return asks for payment, as the hero's time is used up. The second comes with time
  // left and must go straight in, so 1000 gold end at 800.
  comeBack();
  confirm();
  server().trouble = {};
  arriveInCopy(CopyId::SKYDREAMLAND);
  leaveCopy();
  comeBack();
  server().trouble = {};
  arriveInCopy(CopyId::SKYDREAMLAND);
  EXPECT_EQ(purse().gold, before.gold - 200);  // returning was free, because the time bought before was not used up
  leaveCopy();
  jumpTo(23, 56);
  open("mapBtn/mapBtn");
  tap("skyDreamland");
  told("10:00");
}

LEG(too_weak_for_realms, .server = Start::first) {
  open("mapBtn/mapBtn");
  tap("skyDreamland");
  tap("realm1/bg");
  told("战力不足");
  see("realm1");
}

}  // namespace tour
