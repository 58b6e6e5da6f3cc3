#pragma once
// The walkable area of a map.
#include <memory>

#include "data/static/world/map_file.h"
#include "engine/base/geometry.h"
#include "protocol/values.h"

namespace sandbox {

double distance(MapPoint a, MapPoint b);
MapPoint pointBetween(MapPoint from, MapPoint to, double ratio);  // 0 returns `from`, 1 returns `to`
inline MapPoint toMapPoint(Point place) { return {static_cast<int>(place.x), static_cast<int>(place.y)}; }

class Ground {
 public:
  static std::shared_ptr<const Ground> read(int path);  // reads the map's data file; nullptr if it is missing or broken
  bool isFree(MapPoint place) const;
  bool isUncovered(MapPoint place) const;             // free, and nothing hides a figure that stands there
  bool isLineFree(MapPoint from, MapPoint to) const;  // apart from blocked stretches of up to half a cell
  MapPoint nearestFree(MapPoint place) const;
  MapPoint size() const { return {map_.width, map_.height}; }
  MapPoint middle() const { return middle_; }  // at the mean height of the free cells, because some maps have more scenery above them

 private:
  int blockTypeAt(MapPoint place) const;
  void blockEnclosedAreas();
  std::vector<size_t> visitArea(size_t firstCell, std::vector<bool>& isVisited) const;  // returns all cells that can be reached from it
  MapPoint findMiddle() const;
  MapFile map_;
  MapPoint middle_;
};

}  // namespace sandbox
