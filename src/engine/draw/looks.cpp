#include "engine/draw/looks.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>

#include "engine/draw/stretch.h"

namespace {

constexpr int RUN_STEP = 8;                           // runs count in steps that the pixel loops take at once
constexpr uint64_t OPAQUE_PAIR = 0xFF000000FF000000;  // the alpha of two pixels

}  // namespace

Look::Look(const Texture& texture, const LookKey& key) : w_(std::abs(key.toW)), h_(std::abs(key.toH)) {
  Texture::Part part = texture.part(key.x, key.y, key.w, key.h);
  if (key.toW == 0) {
    keepAll(part, key);
  } else if (key.toW == key.w && key.toH == key.h && !key.grey) {
    findRuns(part.pixels, part.rowLength);
    if (part.lasting) pixels_ = part.pixels;
    else pack(part.pixels);
  } else {
    static std::vector<uint32_t> drawn;  // keeps its memory from picture to picture
    drawn.resize(static_cast<size_t>(w_) * h_);
    stretch(part.pixels, part.rowLength, key.w, key.h, drawn.data(), key.toW, key.toH);
    if (key.grey) std::transform(drawn.begin(), drawn.end(), drawn.begin(), greyed);
    findRuns(drawn.data(), w_);
    pack(drawn.data());
  }
  runs_.shrink_to_fit();
  bytes_ += runs_.capacity() * sizeof(Run) + rows_.capacity() * sizeof(uint32_t) + sizeof *this;
}

void Look::keepAll(const Texture::Part& part, const LookKey& key) {
  w_ = key.w;
  h_ = key.h;
  bytes_ = static_cast<size_t>(w_) * h_ * sizeof(uint32_t);
  own_ = std::make_unique_for_overwrite<uint32_t[]>(static_cast<size_t>(w_) * h_);
  pixels_ = own_.get();
  for (int y = 0; y < h_; ++y) {
    const uint32_t* from = part.pixels + static_cast<size_t>(y) * part.rowLength;
    uint32_t* to = own_.get() + static_cast<size_t>(y) * w_;
    key.grey ? std::transform(from, from + w_, to, greyed) : std::copy_n(from, w_, to);
  }
}

void Look::findRuns(const uint32_t* drawn, int rowLength) {
  rows_.reserve(h_ + 1);
  runs_.reserve(h_ * 3);
  for (int y = 0; y < h_; ++y) {
    rows_.push_back(static_cast<uint32_t>(runs_.size()));
    uint32_t row = static_cast<uint32_t>(y) * rowLength;
    for (int x = 0; x < w_; x += RUN_STEP) {
      int end = std::min(x + RUN_STEP, w_);
      uint64_t pairs[RUN_STEP / 2] = {};
      if (end - x == RUN_STEP) std::memcpy(pairs, drawn + row + x, sizeof pairs);
      else std::memcpy(pairs, drawn + row + x, (end - x) * 4);
      if ((pairs[0] | pairs[1] | pairs[2] | pairs[3]) == 0) continue;
      bool opaque = (pairs[0] & pairs[1] & pairs[2] & pairs[3] & OPAQUE_PAIR) == OPAQUE_PAIR;
      Run* last = runs_.size() > rows_.back() ? &runs_.back() : nullptr;
      if (last && last->opaque == opaque && last->to == x) last->to = static_cast<int16_t>(end);
      else runs_.push_back({static_cast<int16_t>(x), static_cast<int16_t>(end), opaque, row + x});
    }
  }
  rows_.push_back(static_cast<uint32_t>(runs_.size()));
}

void Look::pack(const uint32_t* drawn) {
  size_t count = 0;
  for (const Run& run : runs_) count += run.to - run.from;
  own_ = std::make_unique_for_overwrite<uint32_t[]>(count);
  pixels_ = own_.get();
  bytes_ = count * 4;
  uint32_t* to = own_.get();
  for (Run& run : runs_) {
    uint32_t* next = std::copy_n(drawn + run.at, run.to - run.from, to);
    run.at = static_cast<uint32_t>(to - own_.get());
    to = next;
  }
}

size_t Looks::Hash::operator()(const LookKey& key) const {
  uint64_t part = static_cast<uint64_t>(static_cast<uint16_t>(key.x)) << 48 | static_cast<uint64_t>(static_cast<uint16_t>(key.y)) << 32 |
                  static_cast<uint32_t>(static_cast<uint16_t>(key.w) << 16 | static_cast<uint16_t>(key.h));
  uint64_t form = static_cast<uint64_t>(key.texture) << 32 |
                  static_cast<uint32_t>(static_cast<uint16_t>(key.toW) << 16 | static_cast<uint16_t>(key.toH));
  uint64_t mixed = (part ^ (form + key.grey) * 0x9E3779B97F4A7C15u) * 0xD6E8FEB86659FD93u;
  return mixed ^ mixed >> 32;
}

const Look& Looks::get(const Texture& texture, const LookKey& key) {
  auto known = byKey_.find(key);
  if (known != byKey_.end()) {
    entries_.splice(entries_.begin(), entries_, known->second);
    known->second->usedIn = frame_;
    return known->second->look;
  }
  entries_.push_front({key, Look(texture, key), frame_});
  byKey_.emplace(key, entries_.begin());
  bytes_ += entries_.front().look.bytes();
  while (bytes_ > mostBytes_ && entries_.back().usedIn < frame_ - 1) drop(std::prev(entries_.end()));
  return entries_.front().look;
}

void Looks::drop(Entries::iterator entry) {
  bytes_ -= entry->look.bytes();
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
