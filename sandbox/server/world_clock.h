#pragma once
// The machine's clock, except that it never runs backwards, because everything that is scheduled in the world depends on it. After the
// machine's clock has been set back, this clock stays ahead.
#include <algorithm>
#include <cstdint>
#include <utility>

namespace sandbox {

class WorldClock {
 public:
  int64_t update(int64_t unixMs, int64_t steadyMs) {  // steadyMs comes from a monotonic clock with any starting point
    int64_t elapsedMs = steadyMs - std::exchange(steadyMs_, steadyMs);
    nowMs_ = std::max(nowMs_ + elapsedMs, unixMs);
    return nowMs_;
  }

 private:
  int64_t nowMs_ = 0, steadyMs_ = 0;
};

}  // namespace sandbox
