#include "engine/draw/stretch.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <map>
#include <vector>

#include "engine/draw/blend.h"

namespace {

// For each pixel of a row of `to` pixels: which of the `from` pixels it mixes, each with a share of 256.
class Mix {
 public:
  Mix(int from, int to) : step_(static_cast<float>(from) / to), reach_(std::max(1.f, step_)) {
    taken_ = std::min(from, static_cast<int>(std::ceil(2 * reach_)));
    shares_.assign(static_cast<size_t>(to) * taken_, 0);
    first_.resize(to);
    for (int i = 0; i < to; ++i) {
      float centre = (i + 0.5f) * step_ - 0.5f, sum = 0, given = 0;
      int low = static_cast<int>(std::floor(centre - reach_)) + 1;
      auto weight = [&](int at) { return std::max(0.f, 1 - std::abs(at - centre) / reach_); };
      for (int at = low; weight(at) > 0 || at < centre; ++at) sum += weight(at);
      first_[i] = std::clamp(low, 0, from - taken_);
      uint16_t* share = &shares_[static_cast<size_t>(i) * taken_];
      int spent = 0;
      for (int at = low; weight(at) > 0 || at < centre; ++at) {  // what lies outside counts for the edge
        given += weight(at);
        int total = static_cast<int>(std::lround(given / sum * 256));
        share[std::clamp(at - first_[i], 0, taken_ - 1)] += static_cast<uint16_t>(total - spent);
        spent = total;
      }
    }
  }
  int taken() const { return taken_; }
  Shares operator[](int i) const { return {first_[i], taken_, &shares_[static_cast<size_t>(i) * taken_]}; }
  // Pixels before and from which on nothing is mixed from those between `first` and `end`.
  int firstOf(int first) const { return std::max(0, static_cast<int>((first - reach_) / step_) - 1); }
  int endOf(int end) const { return std::min(static_cast<int>(first_.size()), static_cast<int>((end + reach_) / step_) + 2); }

 private:
  float step_, reach_;
  int taken_;
  std::vector<int> first_;
  std::vector<uint16_t> shares_;
};

// All four channels with room to multiply.
uint64_t spread(uint32_t pixel) { return (pixel & 0x00FF00FF) | static_cast<uint64_t>(pixel & 0xFF00FF00) << 24; }
uint32_t gathered(uint64_t sums) {
  sums = (sums + 0x0080008000800080) >> 8 & 0x00FF00FF00FF00FF;
  return static_cast<uint32_t>(sums | sums >> 24);
}

template <int TAKEN>  // 0 = any number
void mixColumns(const uint64_t* from, uint32_t* to, int direction, const Mix& columns, int first, int end) {
  for (int x = first; x < end; ++x) {
    Shares mixed = columns[x];
    uint64_t sums = 0;
    for (int i = 0; i < (TAKEN ? TAKEN : mixed.count); ++i) sums += from[mixed.first + i] * mixed.share[i];
    to[x * direction] = gathered(sums);
  }
}

}  // namespace

void stretch(const uint32_t* from, int rowLength, int w, int h, uint32_t* to, int toW, int toH) {
  static std::map<std::pair<int, int>, Mix> mixes;  // many pictures have the same few sizes
  if (mixes.size() > 200) mixes.clear();
  auto mixOf = [](int before, int after) -> const Mix& { return mixes.try_emplace({before, after}, before, after).first->second; };
  const Mix& columns = mixOf(w, std::abs(toW));
  const Mix& rows = mixOf(h, std::abs(toH));
  int direction = toW < 0 ? -1 : 1, length = std::abs(toW);
  std::vector<uint32_t> row(w);
  std::vector<uint64_t> wide(w);
  std::fill_n(to, static_cast<size_t>(length) * std::abs(toH), 0);
  for (int y = 0; y < std::abs(toH); ++y) {
    pixelLoops().mixRows(row.data(), from, rowLength, rows[y], w);
    int first = 0, end = w;  // most pictures have wide empty margins
    while (first < end && row[first] == 0) ++first;
    while (first < end && row[end - 1] == 0) --end;
    if (first == end) continue;
    std::fill(wide.begin(), wide.end(), 0);
    std::transform(row.begin() + first, row.begin() + end, wide.begin() + first, spread);
    uint32_t* target = to + static_cast<size_t>(toH < 0 ? -toH - 1 - y : y) * length + (direction < 0 ? length - 1 : 0);
    auto mix = columns.taken() == 2 ? mixColumns<2> : mixColumns<0>;
    mix(wide.data(), target, direction, columns, columns.firstOf(first), columns.endOf(end));
  }
}
