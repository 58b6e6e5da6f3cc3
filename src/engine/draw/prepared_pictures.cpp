#include "engine/draw/prepared_pictures.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <span>

namespace {

constexpr int RUN_STEP = 8;                           // number of pixels that the drawing loops process in one step
constexpr uint64_t OPAQUE_PAIR = 0xFF000000FF000000;  // the alpha of two pixels
constexpr size_t MAX_BYTES_PER_FRAME = 512 * 1024;    // bytes prepared in a frame, after which getIfCheap() prepares no more
// How long unused prepared pictures are kept. The pictures of a figure's animation are soon needed again; ground that has scrolled away and
// the backdrop of a closed window are not.
constexpr int MAX_UNUSED_FRAMES = 150, MAX_UNUSED_SCENERY_FRAMES = 10;  // frames
constexpr size_t BLOCK_PIXELS = 12 * 1024;                              // pixels after which a new block of memory begins

struct {  // data of the picture that is being prepared; static, so that the next picture reuses the memory
  std::vector<Run> runs;
  std::vector<uint32_t> block, grey;
  std::vector<int> rowsOfBlock;
} scratch;

// Finds the runs of a row in steps of RUN_STEP pixels. Empty steps belong to no run, and no run mixes opaque steps with partly
// transparent ones. `at` is the index of the row's first pixel in memory. addToBlock() passes 0 and sets the indices of the runs itself,
// because it copies only their pixels.
void findRuns(const uint32_t* row, int width, uint32_t at) {
  size_t before = scratch.runs.size();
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
    Run* last = scratch.runs.size() > before ? &scratch.runs.back() : nullptr;
    if (last && last->opaque == opaque && last->to == x) last->to = static_cast<int16_t>(end);
    else scratch.runs.push_back({static_cast<int16_t>(x), static_cast<int16_t>(end), opaque, at + x});
  }
}

uint32_t runCount() { return static_cast<uint32_t>(scratch.runs.size()); }

PreparedPicture::Row addToBlock(const uint32_t* row, int width, bool withEmptyStretches) {
  uint32_t first = runCount();
  if (withEmptyStretches) scratch.runs.push_back({0, static_cast<int16_t>(width), false, 0});
  else findRuns(row, width, 0);
  for (Run& run : std::span(scratch.runs).subspan(first)) {
    run.at = static_cast<uint32_t>(scratch.block.size());
    scratch.block.insert(scratch.block.end(), row + run.from, row + run.to);
  }
  return {nullptr, first, runCount()};
}

}  // namespace

PreparedPicture::PreparedPicture(const Texture& texture, const PictureKey& key) {
  Stretch::Part part = key.part;
  bool isForRotation = part.toW == 0;
  if (isForRotation) {
    part.toW = part.w;
    part.toH = part.h;
  }
  w_ = std::abs(part.toW);
  rows_.resize(part.bottom - part.top);
  scratch.runs.clear();
  bool isUnchanged = !isForRotation && part.toW == part.w && part.toH == part.h && !key.grey;
  if (isUnchanged && texture.hasLastingPixels()) referTo(texture.part(part.x, part.y + part.top, part.w, h()));
  else copy(Stretch(texture, part), part.top, key.grey, isForRotation);
  runs_ = scratch.runs;
  isOpaque_ = std::ranges::all_of(rows_, [this](const Row& row) {
    if (row.endRun != row.firstRun + 1) return false;
    const Run& run = runs_[row.firstRun];
    return run.opaque && run.from == 0 && run.to == w_;
  });
  bytes_ += runs_.size() * sizeof(Run) + rows_.size() * sizeof(Row) + sizeof *this;
}

bool PreparedPicture::isScenery() const {
  constexpr int MIN_SCENERY_WIDTH = 200;
  return w_ >= MIN_SCENERY_WIDTH && bytes_ >= static_cast<size_t>(w_) * h() * sizeof(uint32_t);
}

void PreparedPicture::referTo(const Texture::Part& lasting) {
  for (int y = 0; y < h(); ++y) {
    uint32_t first = runCount(), at = static_cast<uint32_t>(y) * lasting.rowLength;
    findRuns(lasting.pixels + at, w_, at);
    rows_[y] = {lasting.pixels, first, runCount()};
  }
}

void PreparedPicture::copy(Stretch rows, int top, bool grey, bool withEmptyStretches) {
  for (Row made{}; rows.next();) {
    if (!rows.isRepeated()) {
      if (scratch.block.size() >= BLOCK_PIXELS) storeBlock();
      const uint32_t* row = rows.pixels();
      if (grey) {
        scratch.grey.resize(w_);
        std::transform(row, row + w_, scratch.grey.begin(), greyed);
        row = scratch.grey.data();
      }
      made = addToBlock(row, w_, withEmptyStretches);
    }
    rows_[rows.y() - top] = made;
    scratch.rowsOfBlock.push_back(rows.y() - top);
  }
  storeBlock();
}

void PreparedPicture::storeBlock() {
  const auto& storedBlock = blocks_.emplace_back(scratch.block);
  for (int y : scratch.rowsOfBlock) rows_[y].pixels = storedBlock.data();
  bytes_ += storedBlock.size() * sizeof(uint32_t);
  scratch.block.clear();
  scratch.rowsOfBlock.clear();
}

size_t PreparedPictures::Hash::operator()(const PictureKey& key) const {
  auto pair = [](int16_t high, int16_t low) { return uint64_t{static_cast<uint16_t>(high)} << 16 | static_cast<uint16_t>(low); };
  uint64_t part = pair(key.part.x, key.part.y) << 32 | pair(key.part.w, key.part.h);
  uint64_t form = uint64_t{key.texture} << 32 | pair(key.part.toW, key.part.toH);
  uint64_t mixed = (part ^ (form + pair(key.part.top, key.grey)) * 0x9E3779B97F4A7C15u) * 0xD6E8FEB86659FD93u;
  return mixed ^ mixed >> 32;
}

void PreparedPictures::beginFrame(bool isFullRepaint) {
  ++frame_;
  allShownSince_ = lastFullRepaint_;
  if (isFullRepaint) lastFullRepaint_ = frame_;
  bytesMadeInThisFrame_ = 0;
  dropPicturesOfDestroyedTextures();
  if (frame_ % MAX_UNUSED_SCENERY_FRAMES == 0) dropUnused();
}

void PreparedPictures::dropUnused() {
  for (auto entry = entries_.begin(); entry != entries_.end();) {
    int maxUnusedFrames = entry->picture.isScenery() ? MAX_UNUSED_SCENERY_FRAMES : MAX_UNUSED_FRAMES;
    entry = entry->lastUsedFrame < std::min(frame_ - maxUnusedFrames, allShownSince_) ? drop(entry) : std::next(entry);
  }
}

const PreparedPicture& PreparedPictures::get(const Texture& texture, const PictureKey& key) {
  const PreparedPicture* known = find(key);
  return known ? *known : add(texture, key);
}

const PreparedPicture* PreparedPictures::getIfCheap(const Texture& texture, const PictureKey& key) {
  const PreparedPicture* known = find(key);
  if (known || bytesMadeInThisFrame_ >= MAX_BYTES_PER_FRAME) return known;
  return &add(texture, key);
}

const PreparedPicture* PreparedPictures::find(const PictureKey& key) {
  auto known = byKey_.find(key);
  if (known == byKey_.end()) return nullptr;
  entries_.splice(entries_.begin(), entries_, known->second);
  known->second->lastUsedFrame = frame_;
  return &known->second->picture;
}

const PreparedPicture& PreparedPictures::add(const Texture& texture, const PictureKey& key) {
  entries_.push_front({key, PreparedPicture(texture, key), frame_});
  byKey_.emplace(key, entries_.begin());
  bytes_ += entries_.front().picture.bytes();
  bytesMadeInThisFrame_ += entries_.front().picture.bytes();
  while (bytes_ > maxBytes_ && entries_.back().lastUsedFrame < allShownSince_) drop(std::prev(entries_.end()));
  return entries_.front().picture;
}

PreparedPictures::Entries::iterator PreparedPictures::drop(Entries::iterator entry) {
  bytes_ -= entry->picture.bytes();
  byKey_.erase(entry->key);
  return entries_.erase(entry);
}

void PreparedPictures::forget(const Texture& texture) {
  // A minimised window draws no frames, so beginFrame() cannot drop what belongs to destroyed textures. forget() does so after this many.
  constexpr size_t MAX_DESTROYED_TEXTURES = 1024;
  destroyedTextures_.push_back(texture.id);
  if (destroyedTextures_.size() >= MAX_DESTROYED_TEXTURES) dropPicturesOfDestroyedTextures();
}

void PreparedPictures::dropPicturesOfDestroyedTextures() {
  if (destroyedTextures_.empty()) return;
  std::ranges::sort(destroyedTextures_);
  for (auto entry = entries_.begin(); entry != entries_.end();)
    entry = std::ranges::binary_search(destroyedTextures_, entry->key.texture) ? drop(entry) : std::next(entry);
  destroyedTextures_.clear();
}
