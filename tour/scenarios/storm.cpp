// Random taps and hostile messages must not crash the game. For more steps and other taps: TOUR="--storm 20000 --seed 7" ./test tour:storm
#include "tour/kit/storm.h"

#include "protocol/items.h"
#include "tour/tour.h"

namespace tour {

constexpr int STEPS = 800, PEACH_WOOD = 2002;

SCENARIO(storm_in_town) {
  Guest ming("小明");
  storm(STEPS);
  stationAtOnce("town");
}

SCENARIO(storm_in_the_field, .server = Start::first, .career = 5) {
  travelTo(PEACH_WOOD);
  fightUntil([] { return hasExchanged(MessageType::TARGET_DROPITEM_ADD); });
  storm(STEPS);
  stationAtOnce("field");
}

}  // namespace tour
