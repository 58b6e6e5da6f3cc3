/*
 * Intersects and joins rectangles by working on their edges, then turns the result back into a
 * corner and a size. Affine maps are combined, inverted and applied to areas by sending single
 * points through operator().
 */
#include "engine/base/geometry.h"

#include <algorithm>
#include <cmath>

Rect Rect::intersection(const Rect& other) const {
  float left = std::max(x, other.x), bottom = std::max(y, other.y);
  // Rectangles that lie apart get size 0, not a negative one: x 0 to 10 and x 20 to 30 give w =
  // max(0, 10 - 20) = 0.
  return {left, bottom, std::max(0.f, std::min(right(), other.right()) - left), std::max(0.f, std::min(top(), other.top()) - bottom)};
}

Rect Rect::unionWith(const Rect& other) const {
  if (other.empty()) return *this;
  if (empty()) return other;
  float left = std::min(x, other.x), bottom = std::min(y, other.y);
  return {left, bottom, std::max(right(), other.right()) - left, std::max(top(), other.top()) - bottom};
}

Affine Affine::operator*(const Affine& inner) const {
  Point origin = (*this)(Point{inner.x, inner.y});
  return {a * inner.a + c * inner.b, b * inner.a + d * inner.b, a * inner.c + c * inner.d, b * inner.c + d * inner.d, origin.x, origin.y};
}

Affine Affine::inverse() const {
  float area = a * d - b * c;
  if (area == 0) return {0, 0, 0, 0, 0, 0};
  Affine turned{d / area, -b / area, -c / area, a / area, 0, 0};
  // The shift has to be undone in turned coordinates: scale 2 with x = 6 gives a = 0.5 and x = -3.
  Point origin = turned(Point{x, y});
  turned.x = -origin.x;
  turned.y = -origin.y;
  return turned;
}

Rect Affine::bounds(const Rect& area) const {
  // Needs all four corners, because after a rotation any of them can be the outermost.
  Point corners[] = {(*this)(Point{area.x, area.y}), (*this)(Point{area.right(), area.y}), (*this)(Point{area.x, area.top()}),
                     (*this)(Point{area.right(), area.top()})};
  Point low = corners[0], high = corners[0];
  for (Point corner : corners) {
    low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
    high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}
