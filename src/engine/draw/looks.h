#pragma once
// Pictures as they are drawn without a graphics card: in their final size, mirrored and grey, with their empty parts known.
// Made at the first drawing; the longest unused go when the store is full, but none of the last two frames: a screen
// that needs more than the store holds would otherwise make all its pictures anew in every frame.
#include <list>
#include <unordered_map>
#include <vector>

#include "engine/draw/blend.h"
#include "engine/draw/texture.h"

struct LookKey {
  uint32_t texture;
  int16_t x, y, w, h;  // the part of the texture
  int16_t toW, toH;    // in the window; negative = mirrored; 0x0 = all pixels as they are
  bool grey;
  friend bool operator==(const LookKey&, const LookKey&) = default;
};

class Look {
 public:
  Look(const Texture& texture, const LookKey& key);
  int w() const { return w_; }
  int h() const { return h_; }
  const uint32_t* pixels() const { return pixels_; }
  const Run* runs(int y) const { return runs_.data() + rows_[y]; }
  const Run* runsEnd(int y) const { return runs_.data() + rows_[y + 1]; }
  size_t bytes() const { return bytes_; }

 private:
  void keepAll(const Texture::Part& part, const LookKey& key);
  void findRuns(const uint32_t* drawn, int rowLength);
  void pack(const uint32_t* drawn);
  int w_, h_;
  const uint32_t* pixels_;           // a text's own where nothing had to change
  std::unique_ptr<uint32_t[]> own_;  // without the empty stretches
  std::vector<Run> runs_;
  std::vector<uint32_t> rows_;  // the first run of each
  size_t bytes_ = 0;
};

class Looks : public TextureKeeper {
 public:
  void limit(size_t bytes) { mostBytes_ = bytes; }
  void nextFrame() { ++frame_; }
  const Look& get(const Texture& texture, const LookKey& key);  // valid until the next call
  void forget(const Texture& texture) override;

 private:
  struct Hash {
    size_t operator()(const LookKey& key) const;
  };
  struct Entry {
    LookKey key;
    Look look;
    int64_t usedIn;  // frame
  };
  using Entries = std::list<Entry>;  // the latest used first
  void drop(Entries::iterator entry);
  Entries entries_;
  std::unordered_map<LookKey, Entries::iterator, Hash> byKey_;
  size_t mostBytes_ = 0, bytes_ = 0;
  int64_t frame_ = 0;
};
