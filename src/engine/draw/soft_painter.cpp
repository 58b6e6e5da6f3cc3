#include "engine/draw/soft_painter.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <string_view>

#include "engine/draw/blend.h"

namespace {

constexpr int CELL = 32;  // width and height, in pixels, of the squares of the window that are compared with the previous frame
// Frames from one full repaint to the next. A full repaint removes drawing errors. It also uses the prepared copies of all visible
// pictures, because copies that stay unused for some time are freed.
constexpr int WHOLE_EVERY = 60;
constexpr uint64_t ODD_FACTOR = 0x9E3779B97F4A7C15;  // makes the hash of a cell depend on the order of its pieces

constexpr float LARGEST_COPY = 4096;    // largest width and height of a prepared copy (Look); larger pictures are scaled at each drawing
constexpr int BAND_PIXELS = 32 * 1024;  // a copy of more pixels is made in several bands, if need be over several frames
// A text gets a copy only after it was drawn PASSING_TEXT times unscaled, or PASSING_SIZE times in the same scaled size. Most numbers in a
// fight disappear earlier, or change their size in every frame.
constexpr int PASSING_TEXT = 45, PASSING_SIZE = 8;

// A hash of everything that decides which pixels a piece changes, and how.
uint64_t lookOf(const Piece& piece) {
  struct {
    uint32_t texture, grey;
    Colour tint;
    Rect source;
    Affine place;
    PixelRect reach;
    Outline outline;
  } all{piece.texture ? piece.texture->id : 0, piece.grey, piece.tint, piece.source, piece.place, piece.reach, piece.outline};
  size_t bytes = piece.whole ? offsetof(decltype(all), outline) : sizeof all;
  return std::hash<std::string_view>()({reinterpret_cast<const char*>(&all), bytes});
}

// Calls `work(y, left, right)` for each row of the outline, with the range of pixels whose centres are inside it.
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

// The colour at a position between the pixels of a picture; `x` and `y` are in 1/65536 pixel. Outside the picture, returns the colour of
// the nearest edge.
uint32_t sample(const Look& look, int64_t x, int64_t y) {
  auto within = [](int64_t at, int size) { return static_cast<int>(std::clamp<int64_t>(at, 0, size - 1)); };
  auto line = [&](int row) { return look.pixels(row) + look.runs(row)->at; };
  const uint32_t *upper = line(within(y >> 16, look.h())), *lower = line(within((y >> 16) + 1, look.h()));
  int left = within(x >> 16, look.w()), right = within((x >> 16) + 1, look.w());
  uint32_t partX = x >> 8 & 255, partY = y >> 8 & 255;
  auto mix = [](uint32_t a, uint32_t b, uint32_t share) {
    uint32_t even = (a & 0x00FF00FF) * (256 - share) + (b & 0x00FF00FF) * share;
    uint32_t odd = (a >> 8 & 0x00FF00FF) * (256 - share) + (b >> 8 & 0x00FF00FF) * share;
    return (even >> 8 & 0x00FF00FF) | (odd & 0xFF00FF00);
  };
  return mix(mix(upper[left], upper[right], partX), mix(lower[left], lower[right], partX), partY);
}

int64_t fixed(float pixels) { return static_cast<int64_t>((pixels > -1e6f ? std::min(pixels, 1e6f) : -1e6f) * 65536); }

}  // namespace

void SoftPainter::into(uint32_t* pixels, int rowLength, int width, int height) {
  PixelRect window{0, 0, width, height};
  if (pixels != pixels_ || rowLength != rowLength_ || window != window_) paintAll();
  pixels_ = pixels;
  rowLength_ = rowLength;
  window_ = window;
  columns_ = (width + CELL - 1) / CELL;
}

void SoftPainter::start() {
  Painter::start();
  cells_.assign(static_cast<size_t>(columns_) * ((window_.bottom + CELL - 1) / CELL), 0);
}

void SoftPainter::paint(const Piece& piece) {
  ++drawCalls_;
  pieces_.push_back(piece);
  drawn_.emplace_back(piece.texture);
  uint64_t look = lookOf(piece);
  for (int y = piece.reach.top / CELL; y * CELL < piece.reach.bottom; ++y) {
    uint64_t* cells = &cells_[static_cast<size_t>(y) * columns_];
    for (int x = piece.reach.left / CELL; x * CELL < piece.reach.right; ++x) cells[x] = (cells[x] + look) * ODD_FACTOR;
  }
}

const std::vector<PixelRect>& SoftPainter::finish() {
  bool whole = untilWhole_ == 0 || !findChanged();
  if (whole) changed_.assign(1, window_);
  untilWhole_ = (whole ? WHOLE_EVERY : untilWhole_) - 1;
  before_.swap(cells_);
  looks_.nextFrame(whole);
  for (const PixelRect& area : changed_) {
    area_ = area;
    clearedTo_.assign(static_cast<size_t>(area.bottom - area.top), area.left);
    for (const Piece& piece : pieces_)
      if (!piece.reach.cut(area).empty()) paintPiece(piece);
    clearRest();
  }
  pieces_.clear();
  drawn_.clear();
  return changed_;
}

bool SoftPainter::findChanged() {
  changed_.clear();
  int pixels = 0;
  for (int at = 0, count = static_cast<int>(cells_.size()); at < count;) {
    if (cells_[at] == before_[at]) {
      ++at;
      continue;
    }
    int first = at, y = at / columns_, end = (y + 1) * columns_;
    while (at < end && cells_[at] != before_[at]) ++at;
    PixelRect run{(first - y * columns_) * CELL, y * CELL, (at - y * columns_) * CELL, (y + 1) * CELL};
    run = run.cut(window_);
    pixels += (run.right - run.left) * (run.bottom - run.top);
    auto above = std::ranges::find_if(
        changed_, [&](const PixelRect& area) { return area.bottom == run.top && area.left == run.left && area.right == run.right; });
    if (above != changed_.end()) above->bottom = run.bottom;
    else changed_.push_back(run);
  }
  return pixels <= window_.right * window_.bottom / 2;
}

void SoftPainter::clearBeside(const PixelRect& covered) {
  if (clearedTo_.empty()) return;
  for (int y = covered.top; y < covered.bottom; ++y) {
    int& clearedTo = clearedTo_[y - area_.top];
    if (clearedTo < covered.left) std::fill(row(y) + clearedTo, row(y) + covered.left, 0);
    clearedTo = std::max(clearedTo, covered.right);
  }
}

void SoftPainter::clearRest() {
  clearBeside({area_.right, area_.top, area_.right, area_.bottom});
  clearedTo_.clear();
}

void SoftPainter::paintPiece(const Piece& piece) {
  if (!piece.texture) paintColour(piece);
  else if (Rect area = piece.place.bounds(piece.source); piece.place.upright() && std::max(area.w, area.h) <= LARGEST_COPY)
    paintUpright(piece);
  else paintTurned(piece);
}

void SoftPainter::paintColour(const Piece& piece) {
  clearRest();
  uint32_t colour = multiplied(piece.tint);
  eachRow(piece, piece.reach.cut(area_), [&](int y, int left, int right) {
    if (piece.tint.a == 255) std::fill(row(y) + left, row(y) + right, colour);
    else pixelLoops().overColour(row(y) + left, colour, right - left);
  });
}

void SoftPainter::paintUpright(const Piece& piece) {
  auto whole = [](float value) { return static_cast<int16_t>(std::lround(value)); };
  Rect area = piece.place.bounds(piece.source);
  Stretch::Part part{whole(piece.source.x),
                     whole(piece.source.y),
                     whole(piece.source.w),
                     whole(piece.source.h),
                     whole(piece.place.a * piece.source.w),
                     whole(piece.place.d * piece.source.h)};
  if (part.w == 0 || part.h == 0 || part.toW == 0 || part.toH == 0) return;
  int w = std::abs(part.toW), h = std::abs(part.toH), left = whole(area.x), top = whole(area.y);
  PixelRect covered{left, top, left + w, top + h}, shown = piece.reach.cut(area_).cut(covered);
  if (shown.empty()) return;
  bool needsCopy = !piece.whole || piece.grey;
  bool passing = piece.texture->sharp && piece.texture->countDrawing(w, h) <= (w == part.w && h == part.h ? PASSING_TEXT : PASSING_SIZE);

  int bandRows = std::max(1, BAND_PIXELS / w / PackedPixels::TILE_H) * PackedPixels::TILE_H;
  for (int first = (shown.top - top) / bandRows * bandRows; top + first < shown.bottom; first += bandRows) {
    part.top = static_cast<int16_t>(first);
    part.bottom = static_cast<int16_t>(std::min(h, first + bandRows));
    PixelRect band{left, top + part.top, covered.right, top + part.bottom};
    LookKey key{piece.texture->id, part, piece.grey};
    const Look* look = needsCopy ? &looks_.get(*piece.texture, key) : passing ? nullptr : looks_.getIfCheap(*piece.texture, key);
    if (look) paintCopy(piece, *look, band);
    else paintWithoutCopy(piece, part, band);
  }
}

void SoftPainter::paintCopy(const Piece& piece, const Look& look, const PixelRect& band) {
  bool dyed = piece.tint != Colour{};
  Dye dye(piece.tint);
  const PixelLoops& loops = pixelLoops();
  auto paintRow = [&](int y, int left, int right) {
    int line = y - band.top;
    uint32_t* to = row(y) + band.left;
    if (dyed) loops.rowDyed(to, look.pixels(line), look.runs(line), look.runsEnd(line), left - band.left, right - band.left, dye);
    else loops.row(to, look.pixels(line), look.runs(line), look.runsEnd(line), left - band.left, right - band.left);
  };
  PixelRect shown = piece.reach.cut(area_).cut(band);
  if (look.opaque() && piece.whole && !dyed) clearBeside(shown);
  else clearRest();
  if (!piece.whole) return eachRow(piece, shown, paintRow);
  for (int y = shown.top; y < shown.bottom; ++y) paintRow(y, shown.left, shown.right);
}

void SoftPainter::paintWithoutCopy(const Piece& piece, const Stretch::Part& part, const PixelRect& band) {
  clearRest();
  PixelRect shown = piece.reach.cut(area_).cut(band);
  Dye dye(piece.tint);
  for (Stretch rows(*piece.texture, part); rows.next();) {
    int y = band.top + rows.y() - part.top;
    if (y < shown.top || y >= shown.bottom) continue;
    pixelLoops().overDyed(row(y) + shown.left, rows.pixels() + (shown.left - band.left), shown.right - shown.left, dye);
  }
}

void SoftPainter::paintTurned(const Piece& piece) {
  clearRest();
  auto whole = [](float value) { return static_cast<int16_t>(value); };
  Stretch::Part part{whole(piece.source.x), whole(piece.source.y), whole(piece.source.w), whole(piece.source.h)};
  part.bottom = part.h;
  if (part.w == 0 || part.h == 0) return;
  const Look& look = looks_.get(*piece.texture, {piece.texture->id, part, piece.grey});
  Affine back = piece.place.inverse();
  int64_t stepX = fixed(back.a), stepY = fixed(back.b);
  Dye dye(piece.tint);
  constexpr int AT_ONCE = 64;
  std::array<uint32_t, AT_ONCE> colours;
  // Each row is calculated from its beginning, otherwise rounding errors would differ between the repainted areas.
  PixelRect shown = piece.reach.cut(area_);
  eachRow(piece, {piece.reach.left, shown.top, piece.reach.right, shown.bottom}, [&](int y, int left, int right) {
    for (; left < right; left += AT_ONCE) {
      int first = std::max(0, shown.left - left), end = std::min({AT_ONCE, right - left, shown.right - left});
      if (first >= end) continue;
      Point at = back(Point{left + 0.5f, y + 0.5f});
      int64_t atX = fixed(at.x - part.x - 0.5f), atY = fixed(at.y - part.y - 0.5f);
      for (int i = first; i < end; ++i) colours[i] = sample(look, atX + i * stepX, atY + i * stepY);
      pixelLoops().overDyed(row(y) + left + first, colours.data() + first, end - first, dye);
    }
  });
}
