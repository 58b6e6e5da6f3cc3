// Random taps and hostile messages must not crash the game. For more of them: TOUR="--monkey 20000 --seed 7" ./test tour:monkey
#include "tour/kit/monkey.h"

#include "protocol/items.h"
#include "tour/tour.h"

namespace tour {

constexpr int STEPS = 800, PEACH_WOOD = 2002;

SCENARIO(monkey_in_town) {
  Guest ming("小明");
  runMonkeyTest(STEPS);
  screenshotAtOnce("town");
}

SCENARIO(monkey_in_the_field, .server = Start::first, .career = 5) {
  travelTo(PEACH_WOOD);
  fightUntil([] { return hasExchanged(MessageType::TARGET_DROPITEM_ADD); });
  runMonkeyTest(STEPS);
  screenshotAtOnce("field");
}

}  // namespace tour
