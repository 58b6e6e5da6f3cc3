#include "engine/draw/stretch.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <vector>

#include "engine/base/divide.h"
#include "engine/draw/blend.h"
#include "engine/draw/texture.h"

// How to scale a row of `from` pixels to `to` pixels: which source pixels each new pixel mixes, and the share of each, in 1/256.
class Stretch::Mix {
 public:
  bool scales(int from, int to) const { return from_ == from && std::ssize(first_) == to; }
  void calculate(int from, int to) {
    from_ = from;
    step_ = static_cast<float>(from) / to;
    reach_ = std::max(1.f, step_);
    sourceCount_ = std::min(from, static_cast<int>(std::ceil(2 * reach_)));
    shares_.assign(static_cast<size_t>(to) * sourceCount_, 0);
    first_.resize(to);
    for (int i = 0; i < to; ++i) {
      float centre = (i + 0.5f) * step_ - 0.5f, sum = 0, partialSum = 0;
      int low = static_cast<int>(std::floor(centre - reach_)) + 1;
      auto weight = [&](int at) { return std::max(0.f, 1 - std::abs(at - centre) / reach_); };
      for (int at = low; weight(at) > 0 || at < centre; ++at) sum += weight(at);
      first_[i] = std::clamp(low, 0, from - sourceCount_);
      uint16_t* share = &shares_[static_cast<size_t>(i) * sourceCount_];
      int previousTotal = 0;
      for (int at = low; weight(at) > 0 || at < centre; ++at) {  // beyond the row's ends, its first or last pixel is used
        partialSum += weight(at);
        int total = static_cast<int>(std::lround(partialSum / sum * 256));
        share[std::clamp(at - first_[i], 0, sourceCount_ - 1)] += static_cast<uint16_t>(total - previousTotal);
        previousTotal = total;
      }
    }
  }
  MixWeights operator[](int i) const { return {first_[i], sourceCount_, &shares_[static_cast<size_t>(i) * sourceCount_]}; }

  // Scales a row that is empty before `first` and from `end` on. Its pixels must come from spread(), which leaves room between the colour
  // channels for the products.
  void apply(const uint64_t* from, int first, int end, uint32_t* to, int direction) const {
    first = std::max(0, static_cast<int>((first - reach_) / step_) - 1);
    end = std::min(static_cast<int>(first_.size()), static_cast<int>((end + reach_) / step_) + 2);
    if (sourceCount_ == 2) apply<2>(from, first, end, to, direction);
    else apply<0>(from, first, end, to, direction);
  }
  static uint64_t spread(uint32_t pixel) { return (pixel & 0x00FF00FF) | static_cast<uint64_t>(pixel & 0xFF00FF00) << 24; }

 private:
  template <int SOURCE_COUNT>  // 0 = sourceCount_; with the usual count of 2, the compiler makes a faster loop
  void apply(const uint64_t* from, int first, int end, uint32_t* to, int direction) const {
    const int sourceCount = SOURCE_COUNT ? SOURCE_COUNT : sourceCount_;
    const int* firsts = first_.data();
    const uint16_t* share = shares_.data() + static_cast<size_t>(first) * sourceCount;
    for (int x = first; x < end; ++x, share += sourceCount) {
      uint64_t sums = 0x0080008000800080;
      for (int i = 0; i < sourceCount; ++i) sums += from[firsts[x] + i] * share[i];
      sums = sums >> 8 & 0x00FF00FF00FF00FF;
      to[x * direction] = static_cast<uint32_t>(sums | sums >> 24);
    }
  }

  float step_ = 1, reach_ = 1;
  int from_ = 0;
  int sourceCount_ = 0;  // number of source pixels that each new pixel mixes
  std::vector<int> first_;
  std::vector<uint16_t> shares_;
};

namespace {
constexpr int ROWS_READ_AT_ONCE = 96;

struct {  // static, so that all pictures use the same memory
  std::vector<uint32_t> mixed, mixedBefore, finished;
  std::vector<uint64_t> wide;
} oneRow;
}  // namespace

// Keeps the latest mixes, because many pictures have the same few sizes. `inUse` is not replaced.
const Stretch::Mix& Stretch::mixOf(int from, int to, const Mix* inUse) {
  static std::array<Mix, 32> mixes;
  static size_t oldest = 0;
  for (const Mix& mix : mixes)
    if (mix.scales(from, to)) return mix;
  do oldest = (oldest + 1) % mixes.size();
  while (&mixes[oldest] == inUse);
  mixes[oldest].calculate(from, to);
  return mixes[oldest];
}

Stretch::Stretch(const Texture& texture, const Part& part)
    : texture_(texture),
      part_(part),
      first_(part.toH < 0 ? -part.toH - part.bottom : part.top),
      end_(first_ + part.bottom - part.top),
      row_(first_ - 1) {
  oneRow.finished.resize(std::abs(part.toW));
  if (std::abs(part.toW) == part.w && std::abs(part.toH) == part.h) return;
  columns_ = &mixOf(part.w, std::abs(part.toW), nullptr);
  rows_ = &mixOf(part.h, std::abs(part.toH), columns_);
  oneRow.mixed.resize(part.w);
  oneRow.mixedBefore.resize(part.w);
  oneRow.wide.resize(part.w);
}

bool Stretch::next() {
  if (++row_ >= end_) return false;
  pixels_ = oneRow.finished.data();
  if (rows_) {
    mixRow();
    return true;
  }
  const uint32_t* row = source(row_, 1);
  if (part_.toW > 0) pixels_ = row;
  else std::reverse_copy(row, row + part_.w, oneRow.finished.begin());
  return true;
}

const uint32_t* Stretch::source(int first, int count) {
  if (first + count > endSourceRow_) {
    constexpr int TILE = PackedPixels::TILE_H;
    int endOfTile = divideUp(part_.y + first + std::max(count, ROWS_READ_AT_ONCE), TILE) * TILE;
    firstSourceRow_ = first;
    int lastNeeded = rows_ ? (*rows_)[end_ - 1].first + count : end_;
    endSourceRow_ = std::min(lastNeeded, endOfTile - part_.y);
    Texture::Part read = texture_.part(part_.x, part_.y + first, part_.w, endSourceRow_ - first);
    sourceRows_ = read.pixels;
    rowLength_ = read.rowLength;
  }
  return sourceRows_ + static_cast<size_t>(first - firstSourceRow_) * rowLength_;
}

void Stretch::mixRow() {
  auto& [mixed, mixedBefore, finished, wide] = oneRow;
  MixWeights rows = (*rows_)[row_];
  const uint32_t* from = source(rows.first, rows.count);
  rows.first = 0;  // `from` already begins there
  mixed.swap(mixedBefore);
  pixelLoops().mixRows(mixed.data(), from, rowLength_, rows, part_.w);
  isRepeated_ = row_ > first_ && mixed == mixedBefore;
  if (isRepeated_) return;

  std::ranges::fill(finished, 0);
  int first = 0, end = part_.w;  // skips the empty margins, which are wide in most pictures
  while (first < end && mixed[first] == 0) ++first;
  while (first < end && mixed[end - 1] == 0) --end;
  if (first == end) return;
  std::ranges::transform(mixed, wide.begin(), [](uint32_t pixel) { return Mix::spread(pixel); });
  bool isMirrored = part_.toW < 0;
  columns_->apply(wide.data(), first, end, isMirrored ? &finished.back() : finished.data(), isMirrored ? -1 : 1);
}
