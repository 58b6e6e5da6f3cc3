#include "engine/draw/soft_painter.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/blend.h"

namespace {

constexpr float LARGEST_COPY = 4096;  // pixels a side; what is stretched further is drawn pixel by pixel

// Calls `work(y, left, right)` for each row of the outline, with the pixels whose centres it holds.
template <class Work>
void eachRow(const Piece& piece, const PixelRect& clip, Work work) {
  std::array<Point, 8> corners;
  int count = piece.outline.count;
  float top = clip.bottom, bottom = clip.top;
  for (int i = 0; i < count; ++i) {
    corners[i] = piece.place(piece.outline.corners[i]);
    top = std::min(top, corners[i].y);
    bottom = std::max(bottom, corners[i].y);
  }
  auto firstAfter = [](float edge) { return static_cast<int>(std::ceil(edge - 0.5f)); };
  for (int y = std::max(clip.top, firstAfter(top)); y < std::min(clip.bottom, firstAfter(bottom)); ++y) {
    float middle = y + 0.5f, left = clip.right, right = clip.left;
    for (int i = 0; i < count; ++i) {
      Point from = corners[i], to = corners[(i + 1) % count];
      if ((from.y <= middle) == (to.y <= middle)) continue;
      float x = from.x + (to.x - from.x) * (middle - from.y) / (to.y - from.y);
      left = std::min(left, x);
      right = std::max(right, x);
    }
    int first = std::max(clip.left, firstAfter(left)), end = std::min(clip.right, firstAfter(right));
    if (first < end) work(y, first, end);
  }
}

// The colour at a place between the pixels of a picture; beyond it its edge goes on.
uint32_t sample(const Look& look, float x, float y) {
  int left = static_cast<int>(std::floor(x)), top = static_cast<int>(std::floor(y));
  uint32_t partX = static_cast<uint32_t>((x - left) * 256), partY = static_cast<uint32_t>((y - top) * 256);
  auto pixel = [&](int column, int line) {
    return look.pixels()[std::clamp(line, 0, look.h() - 1) * look.w() + std::clamp(column, 0, look.w() - 1)];
  };
  auto mix = [](uint32_t a, uint32_t b, uint32_t share) {
    uint32_t even = (a & 0x00FF00FF) * (256 - share) + (b & 0x00FF00FF) * share;
    uint32_t odd = (a >> 8 & 0x00FF00FF) * (256 - share) + (b >> 8 & 0x00FF00FF) * share;
    return (even >> 8 & 0x00FF00FF) | (odd & 0xFF00FF00);
  };
  return mix(mix(pixel(left, top), pixel(left + 1, top), partX), mix(pixel(left, top + 1), pixel(left + 1, top + 1), partX), partY);
}

}  // namespace

void SoftPainter::paint(const Piece& piece) {
  ++drawCalls_;
  if (!piece.texture) paintColour(piece);
  else if (Rect area = piece.place.bounds(piece.source); piece.place.upright() && std::max(area.w, area.h) <= LARGEST_COPY)
    paintUpright(piece);
  else paintTurned(piece);
}

void SoftPainter::paintColour(const Piece& piece) {
  uint32_t colour = multiplied(piece.tint);
  eachRow(piece, clipped(), [&](int y, int left, int right) {
    if (piece.tint.a == 255) std::fill(row(y) + left, row(y) + right, colour);
    else pixelLoops().overColour(row(y) + left, colour, right - left);
  });
}

void SoftPainter::paintUpright(const Piece& piece) {
  auto whole = [](float value) { return static_cast<int16_t>(std::lround(value)); };
  Rect area = piece.place.bounds(piece.source);
  LookKey key{piece.texture->id,
              whole(piece.source.x),
              whole(piece.source.y),
              whole(piece.source.w),
              whole(piece.source.h),
              whole(piece.place.a * piece.source.w),
              whole(piece.place.d * piece.source.h),
              piece.grey};
  if (key.w == 0 || key.h == 0 || key.toW == 0 || key.toH == 0) return;
  const Look& look = looks_.get(*piece.texture, key);
  int originX = whole(area.x), originY = whole(area.y);
  bool dyed = piece.tint != Colour{};
  Dye dye(piece.tint);
  const PixelLoops& loops = pixelLoops();
  auto paintRow = [&](int y, int left, int right) {
    int line = y - originY;
    uint32_t* to = row(y) + originX;
    if (dyed) loops.rowDyed(to, look.pixels(), look.runs(line), look.runsEnd(line), left - originX, right - originX, dye);
    else loops.row(to, look.pixels(), look.runs(line), look.runsEnd(line), left - originX, right - originX);
  };
  PixelRect shown = clipped().cut({originX, originY, originX + look.w(), originY + look.h()});
  if (!piece.whole) return eachRow(piece, shown, paintRow);
  for (int y = shown.top; y < shown.bottom; ++y) paintRow(y, shown.left, shown.right);
}

void SoftPainter::paintTurned(const Piece& piece) {
  auto whole = [](float value) { return static_cast<int16_t>(value); };
  LookKey key{piece.texture->id, whole(piece.source.x), whole(piece.source.y), whole(piece.source.w), whole(piece.source.h), 0, 0,
              piece.grey};
  if (key.w == 0 || key.h == 0) return;
  const Look& look = looks_.get(*piece.texture, key);
  Affine back = piece.place.inverse();
  Dye dye(piece.tint);
  std::array<uint32_t, 64> colours;
  eachRow(piece, clipped(), [&](int y, int left, int right) {
    for (; left < right; left += static_cast<int>(colours.size())) {
      int count = std::min(right - left, static_cast<int>(colours.size()));
      for (int i = 0; i < count; ++i) {
        Point at = back(Point{left + i + 0.5f, y + 0.5f});
        colours[i] = sample(look, at.x - key.x - 0.5f, at.y - key.y - 0.5f);
      }
      pixelLoops().overDyed(row(y) + left, colours.data(), count, dye);
    }
  });
}
