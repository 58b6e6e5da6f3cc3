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
  int64_t startedAtMs = 0;

  MapPoint placeAt(int64_t nowMs) const;
  bool isOver(int64_t nowMs) const;
  std::vector<MapPoint> remainingPath(int64_t nowMs) const;  // from the current place on; empty at the end
};

}  // namespace sandbox
