#include "engine/draw/looks.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <span>

namespace {

constexpr int RUN_STEP = 8;                           // number of pixels that the drawing loops process in one step
constexpr uint64_t OPAQUE_PAIR = 0xFF000000FF000000;  // the alpha of two pixels
constexpr size_t MADE_IN_A_FRAME = 512 * 1024;        // bytes of looks made in a frame, after which getIfCheap() makes no more
// How long unused looks are kept. The pictures of a figure's animation are soon needed again; ground that has scrolled away and the
// backdrop of a closed window are not.
constexpr int KEPT_UNUSED = 150, SCENERY_KEPT_UNUSED = 10;  // frames
constexpr size_t BLOCK = 12 * 1024;                         // pixels after which a new block of memory begins

struct {  // data of the look that is being made; static, so that the next look reuses the memory
  std::vector<Run> runs;
  std::vector<uint32_t> block, grey;
  std::vector<int> rowsOfBlock;
} making;

// Finds the runs of a row in steps of RUN_STEP pixels. Empty steps belong to no run, and no run mixes opaque steps with partly
// transparent ones. `at` is the index of the row's first pixel in memory. addToBlock() passes 0 and sets the indices of the runs itself,
// because it copies only their pixels.
void findRuns(const uint32_t* row, int width, uint32_t at) {
  size_t before = making.runs.size();
  for (int x = 0; x < width; x += RUN_STEP) {
    int end = std::min(x + RUN_STEP, width);
    uint64_t pairs[RUN_STEP / 2];
    if (end - x == RUN_STEP) {
      std::memcpy(pairs, row + x, sizeof pairs);
    } else {  // a shorter last step is filled up with its first pixel
      std::ranges::fill(pairs, uint64_t{row[x]} << 32 | row[x]);
      std::memcpy(pairs, row + x, (end - x) * 4);
    }
    if ((pairs[0] | pairs[1] | pairs[2] | pairs[3]) == 0) continue;
    bool opaque = (pairs[0] & pairs[1] & pairs[2] & pairs[3] & OPAQUE_PAIR) == OPAQUE_PAIR;
    Run* last = making.runs.size() > before ? &making.runs.back() : nullptr;
    if (last && last->opaque == opaque && last->to == x) last->to = static_cast<int16_t>(end);
    else making.runs.push_back({static_cast<int16_t>(x), static_cast<int16_t>(end), opaque, at + x});
  }
}

uint32_t runsSoFar() { return static_cast<uint32_t>(making.runs.size()); }

Look::Row addToBlock(const uint32_t* row, int width, bool withEmptyStretches) {
  uint32_t first = runsSoFar();
  if (withEmptyStretches) making.runs.push_back({0, static_cast<int16_t>(width), false, 0});
  else findRuns(row, width, 0);
  for (Run& run : std::span(making.runs).subspan(first)) {
    run.at = static_cast<uint32_t>(making.block.size());
    making.block.insert(making.block.end(), row + run.from, row + run.to);
  }
  return {nullptr, first, runsSoFar()};
}

}  // namespace

Look::Look(const Texture& texture, const LookKey& key) {
  Stretch::Part part = key.part;
  bool forTurning = part.toW == 0;
  if (forTurning) part.toW = part.w, part.toH = part.h;
  w_ = std::abs(part.toW);
  rows_.resize(part.bottom - part.top);
  making.runs.clear();
  bool unchanged = !forTurning && part.toW == part.w && part.toH == part.h && !key.grey;
  if (unchanged && texture.lasting()) borrow(texture.part(part.x, part.y + part.top, part.w, h()));
  else copy(Stretch(texture, part), part.top, key.grey, forTurning);
  runs_ = making.runs;
  opaque_ = std::ranges::all_of(rows_, [this](const Row& row) {
    if (row.endRun != row.firstRun + 1) return false;
    const Run& run = runs_[row.firstRun];
    return run.opaque && run.from == 0 && run.to == w_;
  });
  bytes_ += runs_.size() * sizeof(Run) + rows_.size() * sizeof(Row) + sizeof *this;
}

bool Look::solid() const {
  constexpr int LEAST_WIDTH = 200;
  return w_ >= LEAST_WIDTH && bytes_ >= static_cast<size_t>(w_) * h() * sizeof(uint32_t);
}

void Look::borrow(const Texture::Part& lasting) {
  for (int y = 0; y < h(); ++y) {
    uint32_t first = runsSoFar(), at = static_cast<uint32_t>(y) * lasting.rowLength;
    findRuns(lasting.pixels + at, w_, at);
    rows_[y] = {lasting.pixels, first, runsSoFar()};
  }
}

void Look::copy(Stretch rows, int top, bool grey, bool withEmptyStretches) {
  for (Row made{}; rows.next();) {
    if (!rows.repeated()) {
      if (making.block.size() >= BLOCK) keepBlock();
      const uint32_t* row = rows.pixels();
      if (grey) {
        making.grey.resize(w_);
        std::transform(row, row + w_, making.grey.begin(), greyed);
        row = making.grey.data();
      }
      made = addToBlock(row, w_, withEmptyStretches);
    }
    rows_[rows.y() - top] = made;
    making.rowsOfBlock.push_back(rows.y() - top);
  }
  keepBlock();
}

void Look::keepBlock() {
  const auto& kept = blocks_.emplace_back(making.block);
  for (int y : making.rowsOfBlock) rows_[y].pixels = kept.data();
  bytes_ += kept.size() * sizeof(uint32_t);
  making.block.clear();
  making.rowsOfBlock.clear();
}

size_t Looks::Hash::operator()(const LookKey& key) const {
  auto pair = [](int16_t high, int16_t low) { return uint64_t{static_cast<uint16_t>(high)} << 16 | static_cast<uint16_t>(low); };
  uint64_t part = pair(key.part.x, key.part.y) << 32 | pair(key.part.w, key.part.h);
  uint64_t form = uint64_t{key.texture} << 32 | pair(key.part.toW, key.part.toH);
  uint64_t mixed = (part ^ (form + pair(key.part.top, key.grey)) * 0x9E3779B97F4A7C15u) * 0xD6E8FEB86659FD93u;
  return mixed ^ mixed >> 32;
}

void Looks::nextFrame(bool whole) {
  ++frame_;
  shownSince_ = lastWhole_;
  if (whole) lastWhole_ = frame_;
  madeInThisFrame_ = 0;
  dropForgotten();
  if (frame_ % SCENERY_KEPT_UNUSED == 0) dropUnused();
}

void Looks::dropUnused() {
  for (auto entry = entries_.begin(); entry != entries_.end();) {
    int kept = entry->look.solid() ? SCENERY_KEPT_UNUSED : KEPT_UNUSED;
    entry = entry->usedIn < std::min(frame_ - kept, shownSince_) ? drop(entry) : std::next(entry);
  }
}

const Look& Looks::get(const Texture& texture, const LookKey& key) {
  const Look* known = find(key);
  return known ? *known : add(texture, key);
}

const Look* Looks::getIfCheap(const Texture& texture, const LookKey& key) {
  const Look* known = find(key);
  return known || madeInThisFrame_ >= MADE_IN_A_FRAME ? known : &add(texture, key);
}

const Look* Looks::find(const LookKey& key) {
  auto known = byKey_.find(key);
  if (known == byKey_.end()) return nullptr;
  entries_.splice(entries_.begin(), entries_, known->second);
  known->second->usedIn = frame_;
  return &known->second->look;
}

const Look& Looks::add(const Texture& texture, const LookKey& key) {
  entries_.push_front({key, Look(texture, key), frame_});
  byKey_.emplace(key, entries_.begin());
  bytes_ += entries_.front().look.bytes();
  madeInThisFrame_ += entries_.front().look.bytes();
  while (bytes_ > mostBytes_ && entries_.back().usedIn < shownSince_) drop(std::prev(entries_.end()));
  return entries_.front().look;
}

Looks::Entries::iterator Looks::drop(Entries::iterator entry) {
  bytes_ -= entry->look.bytes();
  byKey_.erase(entry->key);
  return entries_.erase(entry);
}

void Looks::forget(const Texture& texture) {
  // A minimised window draws no frames, so nextFrame() cannot drop the looks of destroyed textures. forget() does so after this many.
  constexpr size_t MOST_WAITING = 1024;
  forgotten_.push_back(texture.id);
  if (forgotten_.size() >= MOST_WAITING) dropForgotten();
}

void Looks::dropForgotten() {
  if (forgotten_.empty()) return;
  std::ranges::sort(forgotten_);
  for (auto entry = entries_.begin(); entry != entries_.end();)
    entry = std::ranges::binary_search(forgotten_, entry->key.texture) ? drop(entry) : std::next(entry);
  forgotten_.clear();
}
