#pragma once
// Movement along a path at constant speed.
#include <cstdint>
#include <vector>

#include "protocol/values.h"

namespace sandbox {

double pixelsPerMs(int speed);  // `speed` is in 1/20 pixel per frame, at 60 frames a second

struct Walk {
  std::vector<MapPoint> path;  // begins with the starting point
  int speed = 0;
  int64_t since = 0;  // start time in ms

  MapPoint at(int64_t now) const;
  bool over(int64_t now) const;
  std::vector<MapPoint> rest(int64_t now) const;  // from the current position on; empty at the end
};

}  // namespace sandbox
