/*
 * Collects the pieces of a frame and paints them at its end, only where the window differs from
 * the previous frame. paint() stores each piece and mixes its hash into the cells it reaches;
 * endFrame() turns the cells with a new hash into rectangles and paints all pieces that touch
 * them, in their original order. Textures are drawn from prepared pictures, scaled row by row, or
 * sampled pixel by pixel when rotated or very large. The background is cleared as late as
 * possible, so that opaque pictures save that work. For each frame, call setTarget(),
 * beginFrame(), the drawing and endFrame() in this order.
 */
#include "engine/draw/soft_painter.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <string_view>

#include "engine/base/divide.h"
#include "engine/draw/blend.h"

namespace {

constexpr int CELL_SIZE = 32;  // width and height, in pixels, of the squares of the window that are compared with the previous frame
// Frames from one full repaint to the next. A full repaint removes drawing errors. It also uses all visible prepared pictures, because
// those that stay unused for some time are freed.
constexpr int FRAMES_PER_FULL_REPAINT = 60;
constexpr uint64_t ODD_FACTOR = 0x9E3779B97F4A7C15;  // makes the hash of a cell depend on the order of its pieces

constexpr float MAX_PREPARED_SIZE = 4096;   // largest width and height of a prepared picture; larger ones are scaled at each drawing
constexpr int PIXELS_PER_BAND = 32 * 1024;  // a picture of more pixels is prepared in several bands, if need be over several frames
// A text is prepared only after it was drawn DRAWINGS_BEFORE_PREPARING times unscaled, or SCALED_DRAWINGS_BEFORE_PREPARING times in the
// same scaled size. Most numbers in a fight disappear earlier, or change their size in every frame.
constexpr int DRAWINGS_BEFORE_PREPARING = 45, SCALED_DRAWINGS_BEFORE_PREPARING = 8;

// A hash of everything that decides which pixels a piece changes, and how.
uint64_t hashOf(const Piece& piece) {
  struct {
    uint32_t texture, grey;
    Colour tint;
    Rect source;
    Affine transform;
    PixelRect reach;
    Outline outline;
  } hashed{piece.texture ? piece.texture->id : 0, piece.grey, piece.tint, piece.source, piece.transform, piece.reach, piece.outline};
  // An uncut piece is fully described by the other fields. The outline is the last member so that
  // it can be left out here.
  size_t bytes = piece.isUncut ? offsetof(decltype(hashed), outline) : sizeof hashed;
  return std::hash<std::string_view>()({reinterpret_cast<const char*>(&hashed), bytes});
}

// Calls `work(y, left, right)` for each row of the outline, with the range of pixels whose centres are inside it.
template <class Work>
void eachRow(const Piece& piece, const PixelRect& clip, Work work) {
  std::array<Point, 8> corners;
  int count = piece.outline.count;
  // Starts with an inverted range, so that an outline without corners gives no rows.
  float top = clip.bottom, bottom = clip.top;
  for (int i = 0; i < count; ++i) {
    corners[i] = piece.transform(piece.outline.corners[i]);
    top = std::min(top, corners[i].y);
    bottom = std::max(bottom, corners[i].y);
  }
  // The first pixel whose centre is not before the edge: 2.3 gives 2, but 2.6 gives 3. Used for
  // both the start and the end, it lets two outlines with a common edge share no pixel and leave
  // no gap.
  auto firstAfter = [](float edge) { return static_cast<int>(std::ceil(edge - 0.5f)); };
  for (int y = std::max(clip.top, firstAfter(top)); y < std::min(clip.bottom, firstAfter(bottom)); ++y) {
    float middle = y + 0.5f, left = clip.right, right = clip.left;
    for (int i = 0; i < count; ++i) {
      Point from = corners[i], to = corners[(i + 1) % count];
      // Skips edges that do not cross the middle of the row. Horizontal ones are among them, so
      // the division below is never by zero, and a corner exactly on the middle is not counted
      // twice.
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
uint32_t sample(const PreparedPicture& prepared, int64_t x, int64_t y) {
  auto within = [](int64_t at, int size) { return static_cast<int>(std::clamp<int64_t>(at, 0, size - 1)); };
  // In a picture kept at its own size, the first run tells where the row's pixels begin.
  auto line = [&](int row) { return prepared.pixels(row) + prepared.runs(row)->at; };
  const uint32_t *upper = line(within(y >> 16, prepared.h())), *lower = line(within((y >> 16) + 1, prepared.h()));
  int left = within(x >> 16, prepared.w()), right = within((x >> 16) + 1, prepared.w());
  uint32_t partX = x >> 8 & 255, partY = y >> 8 & 255;
  // Mixes two channels at once, each with 8 free bits above it. The shares add up to 256, so a
  // channel reaches at most 255 * 256 and cannot spill into the next. Mixing 200 and 100 with a
  // share of 64 gives (200 * 192 + 100 * 64) / 256 = 175.
  auto mix = [](uint32_t a, uint32_t b, uint32_t share) {
    uint32_t even = (a & 0x00FF00FF) * (256 - share) + (b & 0x00FF00FF) * share;
    uint32_t odd = (a >> 8 & 0x00FF00FF) * (256 - share) + (b >> 8 & 0x00FF00FF) * share;
    return (even >> 8 & 0x00FF00FF) | (odd & 0xFF00FF00);
  };
  return mix(mix(upper[left], upper[right], partX), mix(lower[left], lower[right], partX), partY);
}

// The limits keep the conversion to an integer defined. The comparison comes first so that NaN
// also ends at -1e6.
int64_t toFixedPoint(float pixels) { return static_cast<int64_t>((pixels > -1e6f ? std::min(pixels, 1e6f) : -1e6f) * 65536); }

}  // namespace

void SoftPainter::setTarget(uint32_t* pixels, int rowLength, int width, int height) {
  PixelRect window{0, 0, width, height};
  // Compared before the new values are stored. After a change of size, the full repaint also
  // prevents hashes of two different grids from being compared.
  if (pixels != pixels_ || rowLength != rowLength_ || window != window_) repaintAll();
  pixels_ = pixels;
  rowLength_ = rowLength;
  window_ = window;
  columns_ = divideUp(width, CELL_SIZE);
}

void SoftPainter::beginFrame() {
  Painter::beginFrame();
  // 0 stands for a cell that no piece has reached.
  cellHashes_.assign(columns_ * divideUp(window_.bottom, CELL_SIZE), 0);
}

void SoftPainter::paint(const Piece& piece) {
  ++drawCalls_;
  pieces_.push_back(piece);
  drawn_.emplace_back(piece.texture);
  uint64_t hash = hashOf(piece);
  // The reach must lie inside the window, as the cells are not checked. Rows 40 to 69, for
  // example, touch the cell rows 1 and 2.
  for (int y = piece.reach.top / CELL_SIZE; y * CELL_SIZE < piece.reach.bottom; ++y) {
    uint64_t* cells = &cellHashes_[static_cast<size_t>(y) * columns_];
    // With the factor F, drawing A and then B gives A*F*F + B*F, while B and then A gives B*F*F +
    // A*F.
    for (int x = piece.reach.left / CELL_SIZE; x * CELL_SIZE < piece.reach.right; ++x) cells[x] = (cells[x] + hash) * ODD_FACTOR;
  }
}

const std::vector<PixelRect>& SoftPainter::endFrame() {
  // The counter is tested first, because the previous hashes may be missing or have another size
  // when it is 0.
  bool isFullRepaint = framesUntilFullRepaint_ == 0 || !findChangedAreas();
  if (isFullRepaint) changedAreas_.assign(1, window_);
  // A full repaint sets 59, and each of the next 59 frames takes one off, so the 60th is full
  // again.
  framesUntilFullRepaint_ = (isFullRepaint ? FRAMES_PER_FULL_REPAINT : framesUntilFullRepaint_) - 1;
  previousCellHashes_.swap(cellHashes_);
  // Must come before the painting, which takes pictures from the store.
  preparedPictures_.beginFrame(isFullRepaint);
  for (const PixelRect& area : changedAreas_) {
    area_ = area;
    // At first, no column of any row is cleared.
    clearedColumns_.assign(static_cast<size_t>(area.bottom - area.top), area.left);
    for (const Piece& piece : pieces_)
      if (!piece.reach.intersection(area).empty()) paintPiece(piece);
    clearRest();
  }
  pieces_.clear();
  drawn_.clear();
  return changedAreas_;
}

bool SoftPainter::findChangedAreas() {
  changedAreas_.clear();
  int pixels = 0;
  for (int at = 0, count = static_cast<int>(cellHashes_.size()); at < count;) {
    if (cellHashes_[at] == previousCellHashes_[at]) {
      ++at;
      continue;
    }
    int first = at;
    int y = at / columns_;
    // A run ends with its row of cells. With 10 columns, changed cells 23 and 24 become x 96 to
    // 160, y 64 to 96.
    int end = (y + 1) * columns_;
    while (at < end && cellHashes_[at] != previousCellHashes_[at]) ++at;
    PixelRect run{(first - y * columns_) * CELL_SIZE, y * CELL_SIZE, (at - y * columns_) * CELL_SIZE, (y + 1) * CELL_SIZE};
    // The last column and row of cells may extend beyond the window.
    run = run.intersection(window_);
    pixels += (run.right - run.left) * (run.bottom - run.top);
    // Joins runs of equal width that lie directly below each other, so that a piece across them is
    // painted once and not for each row of cells.
    auto above = std::ranges::find_if(
        changedAreas_, [&](const PixelRect& area) { return area.bottom == run.top && area.left == run.left && area.right == run.right; });
    if (above != changedAreas_.end()) above->bottom = run.bottom;
    else changedAreas_.push_back(run);
  }
  // When more than half of the window has changed, endFrame() replaces the list with the whole
  // window.
  return pixels <= window_.right * window_.bottom / 2;
}

// Call this before painting `covered` with opaque pixels. It clears only the gap to its left and
// counts the covered columns as done: in an untouched row from 0, a picture from 100 to 300 clears
// 0 to 99 and moves the mark to 300. Nothing may have been drawn beyond the mark, so all other
// painting calls clearRest() first.
void SoftPainter::clearUpTo(const PixelRect& covered) {
  if (clearedColumns_.empty()) return;
  for (int y = covered.top; y < covered.bottom; ++y) {
    int& clearedTo = clearedColumns_[y - area_.top];
    if (clearedTo < covered.left) std::fill(row(y) + clearedTo, row(y) + covered.left, 0);
    clearedTo = std::max(clearedTo, covered.right);
  }
}

void SoftPainter::clearRest() {
  // An empty rectangle at the right edge makes every row clear its remainder.
  clearUpTo({area_.right, area_.top, area_.right, area_.bottom});
  clearedColumns_.clear();
}

void SoftPainter::paintPiece(const Piece& piece) {
  if (!piece.texture) return paintColour(piece);
  Rect area = piece.transform.bounds(piece.source);
  // The size limit also keeps the target sizes within the 16 bits of Stretch::Part.
  if (piece.transform.upright() && std::max(area.w, area.h) <= MAX_PREPARED_SIZE) paintUpright(piece);
  else paintRotated(piece);
}

void SoftPainter::paintColour(const Piece& piece) {
  clearRest();
  uint32_t colour = premultipliedPixel(piece.tint);
  eachRow(piece, piece.reach.intersection(area_), [&](int y, int left, int right) {
    if (piece.tint.a == 255) std::fill(row(y) + left, row(y) + right, colour);
    else pixelLoops().blendColour(row(y) + left, colour, right - left);
  });
}

void SoftPainter::paintUpright(const Piece& piece) {
  auto rounded = [](float value) { return static_cast<int16_t>(std::lround(value)); };
  Rect area = piece.transform.bounds(piece.source);
  // Mirroring makes a target size negative: a width of 50 with a factor of -1.5 gives -75. `area`
  // is already the place after mirroring.
  Stretch::Part part{rounded(piece.source.x),
                     rounded(piece.source.y),
                     rounded(piece.source.w),
                     rounded(piece.source.h),
                     rounded(piece.transform.a * piece.source.w),
                     rounded(piece.transform.d * piece.source.h)};
  if (part.w == 0 || part.h == 0 || part.toW == 0 || part.toH == 0) return;
  int w = std::abs(part.toW), h = std::abs(part.toH), left = rounded(area.x), top = rounded(area.y);
  PixelRect covered{left, top, left + w, top + h}, shown = piece.reach.intersection(area_).intersection(covered);
  if (shown.empty()) return;
  // paintScaled() can neither cut nor turn grey, so such pieces are prepared whatever it costs.
  bool needsPreparing = !piece.isUncut || piece.grey;
  bool isScaled = w != part.w || h != part.h;
  int drawingsBeforePreparing = isScaled ? SCALED_DRAWINGS_BEFORE_PREPARING : DRAWINGS_BEFORE_PREPARING;
  bool isShortLived = piece.texture->sharp && piece.texture->countDrawing(w, h) <= drawingsBeforePreparing;

  // Whole tile rows, and at least one: a width of 300 gives 109 rows, rounded down to 96; a width
  // of 4096 gives 16.
  int bandRows = std::max(1, PIXELS_PER_BAND / w / PackedPixels::TILE_H) * PackedPixels::TILE_H;
  // Begins with the band that contains the first visible row. Bands are counted from the picture's
  // top and not from the area's, so that every area uses the same keys.
  for (int first = (shown.top - top) / bandRows * bandRows; top + first < shown.bottom; first += bandRows) {
    part.top = static_cast<int16_t>(first);
    part.bottom = static_cast<int16_t>(std::min(h, first + bandRows));
    PixelRect band{left, top + part.top, covered.right, top + part.bottom};
    PictureKey key{piece.texture->id, part, piece.grey};
    const PreparedPicture* prepared = nullptr;
    if (needsPreparing) prepared = &preparedPictures_.get(*piece.texture, key);
    else if (!isShortLived) prepared = preparedPictures_.getIfCheap(*piece.texture, key);
    // A picture that is not prepared yet is scaled directly, so it appears in this frame anyway.
    if (prepared) paintPrepared(piece, *prepared, band);
    else paintScaled(piece, part, band);
  }
}

void SoftPainter::paintPrepared(const Piece& piece, const PreparedPicture& prepared, const PixelRect& band) {
  bool isTinted = piece.tint != Colour{};
  TintFactors factors(piece.tint);
  const PixelLoops& loops = pixelLoops();
  auto paintRow = [&](int y, int left, int right) {
    int line = y - band.top;
    // Runs count columns from the picture's left edge, even where that is outside the area.
    uint32_t* to = row(y) + band.left;
    if (isTinted)
      loops.drawTintedRuns(to, prepared.pixels(line), prepared.runs(line), prepared.runsEnd(line), left - band.left, right - band.left,
                           factors);
    else loops.drawRuns(to, prepared.pixels(line), prepared.runs(line), prepared.runsEnd(line), left - band.left, right - band.left);
  };
  PixelRect shown = piece.reach.intersection(area_).intersection(band);
  // Only here is every pixel of `shown` overwritten; a tint could make the picture translucent,
  // and an outline could leave gaps.
  if (prepared.isOpaque() && piece.isUncut && !isTinted) clearUpTo(shown);
  else clearRest();
  if (!piece.isUncut) return eachRow(piece, shown, paintRow);
  for (int y = shown.top; y < shown.bottom; ++y) paintRow(y, shown.left, shown.right);
}

void SoftPainter::paintScaled(const Piece& piece, const Stretch::Part& part, const PixelRect& band) {
  clearRest();
  PixelRect shown = piece.reach.intersection(area_).intersection(band);
  TintFactors factors(piece.tint);
  for (Stretch rows(*piece.texture, part); rows.next();) {
    int y = band.top + rows.y() - part.top;
    // Continues instead of stopping, because a vertically mirrored picture delivers its lowest row
    // first.
    if (y < shown.top || y >= shown.bottom) continue;
    pixelLoops().blendTinted(row(y) + shown.left, rows.pixels() + (shown.left - band.left), shown.right - shown.left, factors);
  }
}

void SoftPainter::paintRotated(const Piece& piece) {
  clearRest();
  auto truncated = [](float value) { return static_cast<int16_t>(value); };
  // The target size stays 0x0, so one prepared picture serves all angles and sizes.
  Stretch::Part part{truncated(piece.source.x), truncated(piece.source.y), truncated(piece.source.w), truncated(piece.source.h)};
  part.bottom = part.h;
  if (part.w == 0 || part.h == 0) return;
  const PreparedPicture& prepared = preparedPictures_.get(*piece.texture, {piece.texture->id, part, piece.grey});
  Affine back = piece.transform.inverse();
  // How far the position in the texture moves for each pixel to the right.
  int64_t stepX = toFixedPoint(back.a), stepY = toFixedPoint(back.b);
  TintFactors factors(piece.tint);
  // The exact position is calculated anew after this many pixels, which keeps the rounding error
  // of the steps below 1/1000 pixel.
  constexpr int PIXELS_PER_STEP = 64;
  std::array<uint32_t, PIXELS_PER_STEP> colours;
  // Each row is calculated from its beginning, otherwise rounding errors would differ between the repainted areas.
  PixelRect shown = piece.reach.intersection(area_);
  eachRow(piece, {piece.reach.left, shown.top, piece.reach.right, shown.bottom}, [&](int y, int left, int right) {
    for (; left < right; left += PIXELS_PER_STEP) {
      // The section of this step inside the area: with `left` at 100 and an area from 130 to 150,
      // it is 30 to 50.
      int first = std::max(0, shown.left - left);
      int end = std::min({PIXELS_PER_STEP, right - left, shown.right - left});
      if (first >= end) continue;
      Point at = back(Point{left + 0.5f, y + 0.5f});
      // sample() takes whole numbers as pixel centres, so the centre of the part's first pixel
      // must become 0.
      int64_t atX = toFixedPoint(at.x - part.x - 0.5f), atY = toFixedPoint(at.y - part.y - 0.5f);
      for (int i = first; i < end; ++i) colours[i] = sample(prepared, atX + i * stepX, atY + i * stepY);
      pixelLoops().blendTinted(row(y) + left + first, colours.data() + first, end - first, factors);
    }
  });
}
