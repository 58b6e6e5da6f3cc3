/*
 * Works out where a figure is from the time since it started: remainingPath() cuts off what has
 * been walked, and placeAt() and isOver() read its result.
 */
#include "sandbox/map/walk.h"

#include "core/global_data.h"
#include "sandbox/map/ground.h"

namespace sandbox {

double pixelsPerMs(int speed) { return speed * 60.0 / 1000 / GlobalData::speedOffset; }

std::vector<MapPoint> Walk::remainingPath(int64_t nowMs) const {
  double walked = static_cast<double>(nowMs - startedAtMs) * pixelsPerMs(speed);  // since the current corner
  for (size_t i = 0; i + 1 < path.size(); ++i) {
    double length = distance(path[i], path[i + 1]);
    // Strictly less, so a corner reached exactly belongs to the next stretch; with walked at 0 or
    // more, a stretch of length 0 is skipped and never divides by zero.
    if (walked < length) {
      std::vector<MapPoint> result(path.begin() + static_cast<long>(i), path.end());
      result[0] = pointBetween(path[i], path[i + 1], walked / length);
      return result;
    }
    walked -= length;
  }
  return {};
}

bool Walk::isOver(int64_t nowMs) const { return remainingPath(nowMs).empty(); }

MapPoint Walk::placeAt(int64_t nowMs) const {
  if (path.empty()) return {};
  auto remaining = remainingPath(nowMs);
  return remaining.empty() ? path.back() : remaining.front();
}

}  // namespace sandbox
