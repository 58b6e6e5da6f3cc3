/*
 * Prepares parts of textures for drawing: scaled, mirrored or grey, with each row divided into
 * runs. Looks::get returns a cached Look for a key or builds one; the Look borrows the texture's
 * pixels if nothing changes and otherwise stretches them into memory of its own. The cache is a
 * list with the latest used in front and a map of iterators into it, and it drops entries from the
 * back once they take too many bytes. As a Look may point into its texture, forget must be called
 * before the texture's pixels go.
 */
#include "engine/looks.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "engine/blend.h"

namespace {

constexpr int SHORT_RUN = 16;                               // shorter opaque runs are not worth a loop of their own

// The shares for a row of `from` pixels that becomes `to` long: between neighbours when it grows, over all when it shrinks.
class ShareTable {
 public:
  ShareTable(int from, int to, bool mirrored) : shares_(to) {
    float step = static_cast<float>(from) / to, reach = std::max(1.f, step);
    // Shares hold pointers into values_, so it must not grow beyond this reserve. A copied table
    // would still point into the original.
    values_.reserve(static_cast<size_t>(to) * (static_cast<int>(2 * reach) + 2));
    for (int i = 0; i < to; ++i) {
      float centre = (i + 0.5f) * step - 0.5f;
      int low = static_cast<int>(std::floor(centre - reach)) + 1, high = static_cast<int>(std::ceil(centre + reach)) - 1;
      int first = std::clamp(low, 0, from - 1), last = std::clamp(high, first, from - 1);
      size_t start = values_.size();
      float sum = 0, given = 0;
      for (int k = low; k <= high; ++k) sum += weight(k - centre, reach);
      int spent = 0;
      for (int k = first; k <= last; ++k) {                 // what lies outside counts for the edge
        for (int from2 = k == first ? low : k; from2 <= (k == last ? high : k); ++from2) given += weight(from2 - centre, reach);
        // Rounds the running total, not the single share, so that the shares add up to exactly
        // 256. From 4 pixels to 2, the first result takes 128, 96 and 32 from pixels 0 to 2; the
        // 128 includes the weight of the missing pixel -1.
        int total = static_cast<int>(std::lround(given / sum * 256));
        values_.push_back(static_cast<uint16_t>(total - spent));
        spent = total;
      }
      shares_[mirrored ? to - 1 - i : i] = {first, last - first + 1, values_.data() + start};
    }
  }
  const Shares& operator[](int i) const { return shares_[i]; }

 private:
  static float weight(float distance, float reach) { return std::max(0.f, 1 - std::abs(distance) / reach); }
  std::vector<Shares> shares_;
  std::vector<uint16_t> values_;
};

// Mixes rows first, into a single line, then columns of that line. A negative toW or toH mirrors
// that direction; neither may be 0.
void stretch(const uint32_t* from, int rowLength, int w, int h, uint32_t* to, int toW, int toH) {
  ShareTable columns(w, std::abs(toW), toW < 0), rows(h, std::abs(toH), toH < 0);
  toW = std::abs(toW);
  toH = std::abs(toH);
  std::vector<uint32_t> mixed(w);
  for (int y = 0; y < toH; ++y, to += toW) {
    pixelLoops().mixRows(mixed.data(), from, rowLength, rows[y], w);
    for (int x = 0; x < toW; ++x) {
      const Shares& taken = columns[x];
      const uint32_t* pixel = mixed.data() + taken.first;
      // Half of 256 in each channel, for rounding: equal shares of 100 and 101 give 101. The
      // largest sum, 255 * 256 + 128, still fits in 16 bits.
      uint32_t even = 0x00800080, odd = even;
      for (int i = 0; i < taken.count; ++i) {
        even += (pixel[i] & 0x00FF00FF) * taken.share[i];
        odd += (pixel[i] >> 8 & 0x00FF00FF) * taken.share[i];
      }
      to[x] = (even >> 8 & 0x00FF00FF) | (odd & 0xFF00FF00);
    }
  }
}

}  // namespace

Look::Look(const Texture& texture, const LookKey& key)
    : w_(std::abs(key.toW)), h_(std::abs(key.toH)), rowLength_(texture.w), pixels_(texture.pixels().row(key.y) + key.x) {
  // Mirroring counts as a change, as a negative toW differs from w. For grey alone, stretch works
  // as an exact copy, since each pixel gets the full share of 256.
  if (key.toW != key.w || key.toH != key.h || key.grey) {
    own_ = std::make_unique_for_overwrite<uint32_t[]>(static_cast<size_t>(w_) * h_);
    stretch(pixels_, rowLength_, key.w, key.h, own_.get(), key.toW, key.toH);
    if (key.grey) std::transform(own_.get(), own_.get() + static_cast<size_t>(w_) * h_, own_.get(), greyed);
    pixels_ = own_.get();
    rowLength_ = w_;
  }
  findRuns();
  bytes_ = (own_ ? static_cast<size_t>(w_) * h_ * 4 : 0) + runs_.capacity() * sizeof(Run) + rows_.capacity() * 4 + sizeof *this;
}

// The runs of row y go from rows_[y] up to rows_[y + 1], hence one more entry at the end.
// Transparent pixels get no run.
void Look::findRuns() {
  rows_.reserve(h_ + 1);
  runs_.reserve(h_ * 2);
  for (int y = 0; y < h_; ++y) {
    rows_.push_back(static_cast<uint32_t>(runs_.size()));
    const uint32_t* pixel = row(y);
    auto kind = [&](int x) { return pixel[x] >> 24 == 0 ? 0 : pixel[x] >> 24 == 255 ? 2 : 1; };
    for (int x = 0; x < w_;) {
      int from = x, what = kind(x);
      while (x < w_ && kind(x) == what) ++x;
      if (what == 0) continue;
      // Short opaque stretches count as mixed: 3 translucent, 5 opaque and 4 translucent pixels
      // make one run from 0 to 12. With 20 opaque ones there are three runs.
      bool opaque = what == 2 && (x - from >= SHORT_RUN || x - from == w_);
      // Looks at runs of this row only, so that a run does not continue from the row above.
      Run* last = runs_.size() > rows_[y] ? &runs_.back() : nullptr;
      if (last && !last->opaque && !opaque && last->to == from) last->to = static_cast<int16_t>(x);
      else runs_.push_back({static_cast<int16_t>(from), static_cast<int16_t>(x), opaque});
    }
  }
  rows_.push_back(static_cast<uint32_t>(runs_.size()));
}

size_t Looks::Hash::operator()(const LookKey& key) const {
  uint64_t part = static_cast<uint64_t>(static_cast<uint16_t>(key.x)) << 48 | static_cast<uint64_t>(static_cast<uint16_t>(key.y)) << 32 |
                  static_cast<uint32_t>(static_cast<uint16_t>(key.w) << 16 | static_cast<uint16_t>(key.h));
  uint64_t form = static_cast<uint64_t>(key.texture) << 32 | static_cast<uint32_t>(static_cast<uint16_t>(key.toW) << 16 | static_cast<uint16_t>(key.toH));
  uint64_t mixed = (part ^ (form + key.grey) * 0x9E3779B97F4A7C15u) * 0xD6E8FEB86659FD93u;
  // Brings the high bits down, because hash tables often use the low ones. Equal hashes do no
  // harm, as the map compares the keys.
  return mixed ^ mixed >> 32;
}

const Look& Looks::get(const Texture& texture, const LookKey& key) {
  auto known = byKey_.find(key);
  if (known != byKey_.end()) {
    // splice moves the entry without invalidating iterators, so the map stays right.
    entries_.splice(entries_.begin(), entries_, known->second);
    return known->second->look;
  }
  entries_.push_front({key, Look(texture, key)});
  byKey_.emplace(key, entries_.begin());
  // The new entry stays even if it alone exceeds the limit, because the caller gets a reference to
  // it. That reference holds until a later get or forget drops the entry.
  bytes_ += entries_.front().look.bytes();
  while (bytes_ > mostBytes_ && entries_.size() > 1) drop(std::prev(entries_.end()));
  return entries_.front().look;
}

void Looks::drop(Entries::iterator entry) {
  bytes_ -= entry->look.bytes();
  // The key lives in the entry, so the map comes first.
  byKey_.erase(entry->key);
  entries_.erase(entry);
}

void Looks::forget(const Texture& texture) {
  for (auto entry = entries_.begin(); entry != entries_.end();) {
    auto next = std::next(entry);
    if (entry->key.texture == texture.id) drop(entry);
    entry = next;
  }
}
