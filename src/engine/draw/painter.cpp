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
bool unstretched(const Affine& to, Size size) {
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

PixelRect PixelRect::cut(const PixelRect& other) const {
  return {std::max(left, other.left), std::max(top, other.top), std::min(right, other.right), std::min(bottom, other.bottom)};
}

Outline::Outline(const Rect& area) : count(4) {
  corners[0] = {area.x, area.y};
  corners[1] = {area.right(), area.y};
  corners[2] = {area.right(), area.top()};
  corners[3] = {area.x, area.top()};
}

void Outline::keep(Point through, Point towards) {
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

void Painter::view(Size points, float scale, PixelRect area) {
  pointsToPixels_ = {scale, 0, 0, -scale, static_cast<float>(area.left), area.top + points.h * scale};
  clips_.assign(1, area);
}

void Painter::start() {
  clips_.resize(1);
  drawCalls_ = 0;
}

Affine Painter::toPixels(const Affine& place, Size size) const { return pointsToPixels_ * place * Affine{1, 0, 0, -1, 0, size.h}; }

PixelRect Painter::reach(const Affine& toWindow, const Rect& area) const {
  PixelRect covered = pixels(toWindow.bounds(area));
  if (covered.cut(clipped()).empty()) return {};
  return PixelRect{covered.left - 1, covered.top - 1, covered.right + 1, covered.bottom + 1}.cut(clipped());  // for rounding errors
}

// Draws a part of a picture. `part` and `toWindow` refer to pixels of the untrimmed picture.
void Painter::cell(const Frame& frame, const Rect& part, const Affine& toWindow, const Paint& paint, const Cuts& cuts) {
  if (part.empty()) return;
  Affine onPixels = snapped(toWindow, part);
  PixelRect reached = reach(onPixels, part);
  if (reached.empty()) return;
  Point shift = Point{frame.cut.x, frame.cut.y} - frame.offset;
  Rect source{part.x + shift.x, part.y + shift.y, part.w, part.h};
  Affine place = onPixels * Affine{1, 0, 0, 1, -shift.x, -shift.y};
  Colour tint = faded(faded(paint.tint, paint.opacity), frame.texture->presence());
  if (tint.a == 0) return;
  Piece piece{frame.texture.get(), source, place, Outline(source), cuts.count == 0, tint, paint.grey, reached};
  if (cuts.count > 0) {
    Affine back = place.inverse() * cuts.toWindow;
    bool mirrored = back.a * back.d - back.b * back.c < 0;
    for (int i = 0; i < cuts.count; ++i) {
      Point from = back(cuts.lines[i].from), to = back(cuts.lines[i].to);
      mirrored ? piece.outline.keep(to, from) : piece.outline.keep(from, to);
    }
    if (piece.outline.count < 3) return;
  }
  this->paint(piece);
}

void Painter::picture(const Frame& frame, const Affine& place, Size size, const Paint& paint) { cells(frame, place, size, {}, paint, {}); }

void Painter::sliced(const Frame& frame, const Affine& place, Size size, Rect middle, const Paint& paint) {
  cells(frame, place, size, middle, paint, {});
}

void Painter::cells(const Frame& frame, const Affine& place, Size size, Rect middle, const Paint& paint, const Cuts& cuts) {
  if (!frame.texture || paint.opacity <= 0 || size.w <= 0 || size.h <= 0) return;
  Affine toWindow = toPixels(place, size);
  Rect full{0, 0, frame.size.w, frame.size.h}, held{frame.offset.x, frame.offset.y, frame.cut.w, frame.cut.h};
  middle = middle.cut(full);
  if (middle.empty()) {
    Affine stretched = toWindow * Affine{size.w / full.w, 0, 0, size.h / full.h, 0, 0};
    if (frame.texture->sharp && unstretched(stretched, frame.size)) {
      float x = stretched.a < 0 ? -1 : 1, y = stretched.d < 0 ? -1 : 1;
      stretched = {x, 0, 0, y, static_cast<float>(pixel(stretched.x)), static_cast<float>(pixel(stretched.y))};
    }
    // Figures and effects, whose pictures are trimmed, keep their size while they move. All other pictures must meet their neighbours.
    bool trimmed = held.w < full.w || held.h < full.h;
    return cell(frame, held, trimmed ? steady(stretched, frame.size) : snapped(stretched, full), paint, cuts);
  }
  // The corners keep their size; where there is no room for them, they shrink until they meet.
  struct Edges {
    float from[4], to[4];
  };
  auto edges = [](float low, float high, float whole, float room) {
    float shrink = std::min(1.f, room / std::max(1.f, low + whole - high));
    return Edges{{0, low, high, whole}, {0, low * shrink, room - (whole - high) * shrink, room}};
  };
  Edges x = edges(middle.x, middle.right(), full.w, size.w), y = edges(middle.y, middle.top(), full.h, size.h);
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      Rect part{x.from[column], y.from[row], x.from[column + 1] - x.from[column], y.from[row + 1] - y.from[row]};
      float w = x.to[column + 1] - x.to[column], h = y.to[row + 1] - y.to[row];
      if (part.empty() || w <= 0 || h <= 0) continue;
      float a = w / part.w, d = h / part.h;
      Affine stretched = toWindow * Affine{a, 0, 0, d, x.to[column] - a * part.x, y.to[row] - d * part.y};
      cell(frame, part.cut(held), snapped(stretched, part), paint, cuts);
    }
  }
}

void Painter::bar(const Frame& frame, const Affine& place, Size size, Rect middle, float part, const Paint& paint) {
  if (part <= 0) return;
  float end = size.w * part;
  cells(frame, place, size, middle, paint, {toPixels(place, size), part < 1 ? 1 : 0, {{{end, 0}, {end, 1}}}});
}

void Painter::sector(const Frame& frame, const Affine& place, Size size, float part, const Paint& paint) {
  if (part >= 1) return picture(frame, place, size, paint);
  if (part <= 0) return;
  // Draws the right half of the picture, then the left half, because an outline must be convex. The half in which the sector ends is also
  // cut along the sector's edge.
  Point middle{size.w / 2, size.h / 2}, top{middle.x, 0}, bottom{middle.x, size.h};
  float angle = part * 2 * std::numbers::pi_v<float>;
  Point edge = middle + Point{std::sin(angle), -std::cos(angle)} * size.h;
  Affine toWindow = toPixels(place, size);
  cells(frame, place, size, {}, paint, {toWindow, part < 0.5f ? 2 : 1, {{bottom, top}, {edge, middle}}});
  if (part > 0.5f) cells(frame, place, size, {}, paint, {toWindow, 2, {{top, bottom}, {edge, middle}}});
}

void Painter::fill(const Affine& place, Size size, Colour colour, int opacity) {
  colour = faded(colour, opacity);
  if (colour.a == 0 || size.w <= 0 || size.h <= 0) return;
  Rect area{0, 0, size.w, size.h};
  Affine toWindow = snapped(toPixels(place, size), area);
  PixelRect reached = reach(toWindow, area);
  if (!reached.empty()) paint({nullptr, area, toWindow, Outline(area), true, colour, false, reached});
}

void Painter::clip(const Affine& place, Size size) {
  clips_.push_back(pixels(toPixels(place, size).bounds({0, 0, size.w, size.h})).cut(clipped()));
}

void Painter::unclip() {
  if (clips_.size() > 1) clips_.pop_back();
}

bool Painter::seen(const Rect& window) const { return !pixels(pointsToPixels_.bounds(window)).cut(clipped()).empty(); }
