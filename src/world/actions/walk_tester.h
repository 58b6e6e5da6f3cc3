#pragma once
// Lets the own player walk where it may, and tells the server.
#include <functional>
#include <vector>

#include "engine/geometry.h"

class WalkTester {
 public:
  bool canWalk() const;
  // To a place on the present map, or so near to it; then `arrived` runs. Where there is no way nothing happens.
  void doWalk(Point target, float stopDistance = 0, std::function<void()> arrived = {});
  void walkToPoint(Point target, std::function<void()> arrived = {}, bool doubleClickCancel = false);
  bool tapGround(Point place);                              // false: the first tap only asks whether the walk shall end

 private:
  std::vector<Point> getAStarPath(Point start, Point end, float stopDistance) const;
  bool doubleClickCancel_ = false;                          // only a second tap ends this walk
  int clickCount_ = 0;
};
