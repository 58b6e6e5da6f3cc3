/*
 * Turns the way from one point to another into an angle, and the angle into a diagonal.
 */
#include "data/static/world/direct_type.h"

#include <cmath>
#include <numbers>

#include "engine/base/chance.h"

namespace DirectType {

double getRadian(Point from, Point to) {
  // Computes with doubles. With floats, straight down would not be exactly 90 degrees.
  return std::atan2(static_cast<double>(to.y - from.y), static_cast<double>(to.x - from.x));
}

double getDegrees(Point from, Point to) { return getRadian(from, to) / std::numbers::pi * 180; }

int getDir(Point from, Point to) {
  // As y grows downward, positive angles point down: from (0, 0) to (-3, 4) is about 127 degrees,
  // so leftBottom.
  double degrees = getDegrees(from, to);
  // Equal points give 0 degrees, hence rightBottom.
  if (degrees >= 0) return degrees <= 90 ? rightBottom : leftBottom;
  return degrees >= -90 ? rightTop : leftTop;
}

int getRandomDir() {
  static constexpr int DIAGONALS[] = {leftTop, rightTop, leftBottom, rightBottom};
  return chance::pick(DIAGONALS);
}

bool isLeft(int direction) { return direction == leftTop || direction == left || direction == leftBottom; }

}  // namespace DirectType
