#pragma once
// Movement along a path at constant speed.
#include <cstdint>
#include <vector>

#include "protocol/values.h"

namespace sandbox {

double pixelsPerMs(int speed);  // of a speed as the protocol has it

struct Walk {
  std::vector<MapPoint> path;  // the first point is where it began
  int speed = 0;
  int64_t since = 0;  // ms

  MapPoint at(int64_t now) const;
  bool over(int64_t now) const;
  std::vector<MapPoint> rest(int64_t now) const;  // from where it is now; none at the end
};

}  // namespace sandbox
