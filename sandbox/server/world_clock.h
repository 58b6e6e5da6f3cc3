#pragma once
// The machine's clock, but it never runs backwards: all that waits in the world waits for a moment of it. Once the machine's has been
// set back, this one stays ahead.
#include <algorithm>
#include <cstdint>
#include <utility>

namespace sandbox {

class WorldClock {
 public:
  int64_t at(int64_t unixMs, int64_t steadyMs) {  // the second one counts from anywhere, and nobody sets it
    now_ += steadyMs - std::exchange(steady_, steadyMs);
    return now_ = std::max(now_, unixMs);
  }

 private:
  int64_t now_ = 0, steady_ = 0;
};

}  // namespace sandbox
