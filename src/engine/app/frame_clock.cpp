#include "engine/app/frame_clock.h"

#include <algorithm>

void FrameClock::start(int64_t now) {
  *this = {};
  base_ = now;
  ms_ = now / 1000;
}

bool FrameClock::next(int64_t now) {
  int64_t late = (now - due()) * RATE / 1'000'000;  // in whole frames
  if (late > MOST_UNDRAWN) {                        // the schedule starts anew after a long gap
    base_ = now;
    frame_ = 0;
    late = 0;
  }
  ms_ = std::max(ms_, due() / 1000);
  ++frame_;
  bool drawn = late < 1 || undrawn_ == MOST_UNDRAWN;
  undrawn_ = drawn ? 0 : undrawn_ + 1;
  return drawn;
}
