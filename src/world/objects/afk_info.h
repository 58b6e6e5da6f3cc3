#pragma once
#include <cstddef>
#include <vector>

#include "engine/base/geometry.h"

// The patrol route of auto-fight in a copy.
class AFKInfo {
 public:
  void initAfkPath();  // of the present map
  void clearAfkPath() {
    afkPath_.clear();
    index_ = 0;
  }
  const Point* getCurrentPathPoint() const { return at(index_); }  // reached last; none: there is no round
  const Point* getNextPathPoint() const { return at(index_ + 1 < afkPath_.size() ? index_ + 1 : index_); }  // at the end the last one
  void setIndexAdd() {
    if (index_ + 1 < afkPath_.size()) ++index_;
  }

 private:
  const Point* at(size_t index) const { return index < afkPath_.size() ? &afkPath_[index] : nullptr; }
  std::vector<Point> afkPath_;
  size_t index_ = 0;
};
