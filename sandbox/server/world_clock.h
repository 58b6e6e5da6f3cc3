#pragma once
// The machine's clock, except that it never runs backwards, because everything that is scheduled in the world depends on it. After the
// machine's clock has been set back, this clock stays ahead.
#include <algorithm>
#include <cstdint>
#include <utility>

namespace sandbox {

class WorldClock {
 public:
  int64_t at(int64_t unixMs, int64_t steadyMs) {  // steadyMs comes from a monotonic clock with any starting point
    now_ += steadyMs - std::exchange(steady_, steadyMs);
    return now_ = std::max(now_, unixMs);
  }

 private:
  int64_t now_ = 0, steady_ = 0;
};

}  // namespace sandbox
