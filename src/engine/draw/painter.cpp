#include "engine/draw/painter.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/draw/texture.h"

namespace {

// Rounds to whole pixels. Halves are rounded up in spite of small errors, so that two neighbours agree on their common edge. NaN gives a
// position far outside.
int pixel(float value) { return static_cast<int>(std::floor((value > -1e6f ? std::min(value, 1e6f) : -1e6f) + 0.5f + 1.f / 256)); }

PixelRect pixels(const Rect& area) { return {pixel(area.x), pixel(area.y), pixel(area.right()), pixel(area.top())}; }

// Returns `to` with the edges of `area` on whole pixels. A `to` that rotates is returned unchanged.
Affine snapped(const Affine& to, const Rect& area) {
  if (!to.upright() || area.empty()) return to;
  Point low = to(Point{area.x, area.y}), high = to(Point{area.right(), area.top()});
  float left = pixel(low.x), top = pixel(low.y);
  float a = (pixel(high.x) - left) / area.w, d = (pixel(high.y) - top) / area.h;
  return {a, 0, 0, d, left - a * area.x, top - d * area.y};
}

// Returns `to` on whole pixels, with the same size at every position: a moving figure must not grow and shrink by a pixel.
Affine steady(const Affine& to, Size size) {
  if (!to.upright()) return to;
  return {pixel(to.a * size.w) / size.w,  0, 0, pixel(to.d * size.h) / size.h, static_cast<float>(pixel(to.x)),
          static_cast<float>(pixel(to.y))};
}

// Whether a text would be stretched by less than a pixel. It is then only moved to whole pixels, and stays sharp.
bool isUnstretched(const Affine& to, Size size) {
  return to.upright() && std::abs(std::abs(to.a) - 1) * size.w < 1 && std::abs(std::abs(to.d) - 1) * size.h < 1;
}

Colour faded(Colour colour, int opacity) {
  colour.a = static_cast<uint8_t>(colour.a * std::clamp(opacity, 0, 255) / 255);
  return colour;
}

}  // namespace

// Up to two lines that cut a picture: only what lies to the right of each line, looking from `from` to `to`, is drawn. Their coordinates
// count from the top left of the picture's area.
struct Painter::Cuts {
  struct Line {
    Point from, to;
  };
  Affine toWindow;
  int count = 0;
  Line lines[2];
};

PixelRect PixelRect::intersection(const PixelRect& other) const {
  return {std::max(left, other.left), std::max(top, other.top), std::min(right, other.right), std::min(bottom, other.bottom)};
}

Outline::Outline(const Rect& area) : count(4) {
  corners[0] = {area.x, area.y};
  corners[1] = {area.right(), area.y};
  corners[2] = {area.right(), area.top()};
  corners[3] = {area.x, area.top()};
}

void Outline::cutLeftOf(Point through, Point towards) {
  Point along = towards - through;
  auto side = [&](Point p) { return along.x * (p.y - through.y) - along.y * (p.x - through.x); };
  Outline old = *this;
  count = 0;
  for (int i = 0; i < old.count; ++i) {
    Point from = old.corners[i], to = old.corners[(i + 1) % old.count];
    float a = side(from), b = side(to);
    if (a >= 0) corners[count++] = from;
    if ((a > 0 && b < 0) || (a < 0 && b > 0)) corners[count++] = from + (to - from) * (a / (a - b));
  }
}

void Painter::setView(Size points, float scale, PixelRect area) {
  pointsToPixels_ = {scale, 0, 0, -scale, static_cast<float>(area.left), area.top + points.h * scale};
  clips_.assign(1, area);
}

void Painter::beginFrame() {
  clips_.resize(1);
  drawCalls_ = 0;
}

Affine Painter::toPixels(const Affine& transform, Size size) const { return pointsToPixels_ * transform * Affine{1, 0, 0, -1, 0, size.h}; }

PixelRect Painter::reach(const Affine& toWindow, const Rect& area) const {
  PixelRect covered = pixels(toWindow.bounds(area));
  if (covered.intersection(clipped()).empty()) return {};
  PixelRect withRoundingErrors{covered.left - 1, covered.top - 1, covered.right + 1, covered.bottom + 1};
  return withRoundingErrors.intersection(clipped());
}

// Draws a part of a picture. `slice` and `toWindow` refer to pixels of the untrimmed picture.
void Painter::drawSlice(const Frame& frame, const Rect& slice, const Affine& toWindow, const Paint& paint, const Cuts& cuts) {
  if (slice.empty()) return;
  Affine onPixels = snapped(toWindow, slice);
  PixelRect reached = reach(onPixels, slice);
  if (reached.empty()) return;
  Point shift = Point{frame.cut.x, frame.cut.y} - frame.offset;
  Rect source{slice.x + shift.x, slice.y + shift.y, slice.w, slice.h};
  Affine transform = onPixels * Affine{1, 0, 0, 1, -shift.x, -shift.y};
  Colour tint = faded(faded(paint.tint, paint.opacity), frame.texture->fadeInOpacity());
  if (tint.a == 0) return;
  Piece piece{frame.texture.get(), source, transform, Outline(source), cuts.count == 0, tint, paint.grey, reached};
  if (cuts.count > 0) {
    Affine back = transform.inverse() * cuts.toWindow;
    bool isMirrored = back.a * back.d - back.b * back.c < 0;
    for (int i = 0; i < cuts.count; ++i) {
      Point from = back(cuts.lines[i].from), to = back(cuts.lines[i].to);
      if (isMirrored) piece.outline.cutLeftOf(to, from);
      else piece.outline.cutLeftOf(from, to);
    }
    if (piece.outline.count < 3) return;
  }
  this->paint(piece);
}

void Painter::drawPicture(const Frame& frame, const Affine& transform, Size size, const Paint& paint) {
  drawSlices(frame, transform, size, {}, paint, {});
}

void Painter::drawSliced(const Frame& frame, const Affine& transform, Size size, Rect middle, const Paint& paint) {
  drawSlices(frame, transform, size, middle, paint, {});
}

void Painter::drawSlices(const Frame& frame, const Affine& transform, Size size, Rect middle, const Paint& paint, const Cuts& cuts) {
  if (!frame.texture || paint.opacity <= 0 || size.w <= 0 || size.h <= 0) return;
  Affine toWindow = toPixels(transform, size);
  Rect full{0, 0, frame.size.w, frame.size.h}, trimmedArea{frame.offset.x, frame.offset.y, frame.cut.w, frame.cut.h};
  middle = middle.intersection(full);
  if (middle.empty()) {
    Affine stretched = toWindow * Affine{size.w / full.w, 0, 0, size.h / full.h, 0, 0};
    if (frame.texture->sharp && isUnstretched(stretched, frame.size)) {
      float x = stretched.a < 0 ? -1 : 1, y = stretched.d < 0 ? -1 : 1;
      stretched = {x, 0, 0, y, static_cast<float>(pixel(stretched.x)), static_cast<float>(pixel(stretched.y))};
    }
    // Figures and effects, whose pictures are trimmed, keep their size while they move. All other pictures must meet their neighbours.
    bool isTrimmed = trimmedArea.w < full.w || trimmedArea.h < full.h;
    return drawSlice(frame, trimmedArea, isTrimmed ? steady(stretched, frame.size) : snapped(stretched, full), paint, cuts);
  }
  // The corners keep their size; where there is no room for them, they shrink until they meet.
  struct Edges {
    float from[4], to[4];
  };
  auto edges = [](float low, float high, float length, float targetLength) {
    float shrink = std::min(1.f, targetLength / std::max(1.f, low + length - high));
    return Edges{{0, low, high, length}, {0, low * shrink, targetLength - (length - high) * shrink, targetLength}};
  };
  Edges x = edges(middle.x, middle.right(), full.w, size.w), y = edges(middle.y, middle.top(), full.h, size.h);
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      Rect slice{x.from[column], y.from[row], x.from[column + 1] - x.from[column], y.from[row + 1] - y.from[row]};
      float w = x.to[column + 1] - x.to[column], h = y.to[row + 1] - y.to[row];
      if (slice.empty() || w <= 0 || h <= 0) continue;
      float a = w / slice.w, d = h / slice.h;
      Affine stretched = toWindow * Affine{a, 0, 0, d, x.to[column] - a * slice.x, y.to[row] - d * slice.y};
      drawSlice(frame, slice.intersection(trimmedArea), snapped(stretched, slice), paint, cuts);
    }
  }
}

void Painter::drawBar(const Frame& frame, const Affine& transform, Size size, Rect middle, float fraction, const Paint& paint) {
  if (fraction <= 0) return;
  float end = size.w * fraction;
  drawSlices(frame, transform, size, middle, paint, {toPixels(transform, size), fraction < 1 ? 1 : 0, {{{end, 0}, {end, 1}}}});
}

void Painter::drawSector(const Frame& frame, const Affine& transform, Size size, float fraction, const Paint& paint) {
  if (fraction >= 1) return drawPicture(frame, transform, size, paint);
  if (fraction <= 0) return;
  // Draws the right half of the picture, then the left half, because an outline must be convex. The half in which the sector ends is also
  // cut along the sector's edge.
  Point middle{size.w / 2, size.h / 2}, top{middle.x, 0}, bottom{middle.x, size.h};
  float angle = fraction * 2 * std::numbers::pi_v<float>;
  Point edge = middle + Point{std::sin(angle), -std::cos(angle)} * size.h;
  Affine toWindow = toPixels(transform, size);
  drawSlices(frame, transform, size, {}, paint, {toWindow, fraction < 0.5f ? 2 : 1, {{bottom, top}, {edge, middle}}});
  if (fraction > 0.5f) drawSlices(frame, transform, size, {}, paint, {toWindow, 2, {{top, bottom}, {edge, middle}}});
}

void Painter::fill(const Affine& transform, Size size, Colour colour, int opacity) {
  colour = faded(colour, opacity);
  if (colour.a == 0 || size.w <= 0 || size.h <= 0) return;
  Rect area{0, 0, size.w, size.h};
  Affine toWindow = snapped(toPixels(transform, size), area);
  PixelRect reached = reach(toWindow, area);
  if (!reached.empty()) paint({nullptr, area, toWindow, Outline(area), true, colour, false, reached});
}

void Painter::clip(const Affine& transform, Size size) {
  clips_.push_back(pixels(toPixels(transform, size).bounds({0, 0, size.w, size.h})).intersection(clipped()));
}

void Painter::unclip() {
  if (clips_.size() > 1) clips_.pop_back();
}

bool Painter::isVisible(const Rect& window) const { return !pixels(pointsToPixels_.bounds(window)).intersection(clipped()).empty(); }
