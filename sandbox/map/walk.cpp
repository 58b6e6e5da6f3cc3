#include "sandbox/map/walk.h"

#include "core/global_data.h"
#include "sandbox/map/ground.h"

namespace sandbox {

double pixelsPerMs(int speed) { return speed * 60.0 / 1000 / GlobalData::speedOffset; }

std::vector<MapPoint> Walk::rest(int64_t now) const {
  double left = static_cast<double>(now - since) * pixelsPerMs(speed);
  for (size_t i = 0; i + 1 < path.size(); ++i) {
    double leg = distance(path[i], path[i + 1]);
    if (left < leg) {
      std::vector<MapPoint> result(path.begin() + static_cast<long>(i), path.end());
      result[0] = between(path[i], path[i + 1], left / leg);
      return result;
    }
    left -= leg;
  }
  return {};
}

bool Walk::over(int64_t now) const { return rest(now).empty(); }

MapPoint Walk::at(int64_t now) const {
  auto way = rest(now);
  return !way.empty() ? way.front() : path.empty() ? MapPoint{} : path.back();
}

}  // namespace sandbox
