#pragma once
// Where one may walk on a map.
#include <memory>
#include <vector>

#include "engine/geometry.h"
#include "protocol/values.h"

namespace sandbox {

double distance(MapPoint a, MapPoint b);
MapPoint between(MapPoint from, MapPoint to, double part);   // 0 is from, 1 is to
inline MapPoint whole(Point place) { return {static_cast<int>(place.x), static_cast<int>(place.y)}; }

class Ground {
 public:
  static std::shared_ptr<const Ground> read(int path);      // the map's data file; none if it is missing or broken
  bool free(MapPoint place) const;
  bool free(MapPoint from, MapPoint to) const;              // the straight way; it may brush a corner
  MapPoint nearest(MapPoint place) const;                   // that is free
  MapPoint middle() const { return nearest({width_ / 2, height_ / 2}); }
  void fields(auto& io) {
    io.int32(path_).int32(width_).int32(height_).int16(columns_).int16(rows_);
    io.entries(cells_, int64_t{columns_} * rows_, [](auto& each, uint8_t& cell) { each.ubyte(cell); });
  }

 private:
  int path_ = 0, width_ = 0, height_ = 0, columns_ = 0, rows_ = 0;
  std::vector<uint8_t> cells_;
};

}  // namespace sandbox
