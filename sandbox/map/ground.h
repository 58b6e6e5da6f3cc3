#pragma once
// The walkable area of a map.
#include <memory>

#include "data/static/world/map_file.h"
#include "engine/base/geometry.h"
#include "protocol/values.h"

namespace sandbox {

double distance(MapPoint a, MapPoint b);
MapPoint between(MapPoint from, MapPoint to, double part);  // part 0 returns `from`, 1 returns `to`
inline MapPoint whole(Point place) { return {static_cast<int>(place.x), static_cast<int>(place.y)}; }

class Ground {
 public:
  static std::shared_ptr<const Ground> read(int path);  // reads the map's data file; nullptr if it is missing or broken
  bool free(MapPoint place) const;
  bool open(MapPoint place) const;              // free, and nothing hides a figure that stands there
  bool free(MapPoint from, MapPoint to) const;  // whether the straight line is free, apart from blocked stretches of up to half a cell
  MapPoint nearest(MapPoint place) const;       // nearest free place
  MapPoint middle() const { return nearest({map_.width / 2, map_.height / 2}); }

 private:
  int cell(MapPoint place) const;  // returns a MapBlockType
  void closePockets();
  MapFile map_;
};

}  // namespace sandbox
