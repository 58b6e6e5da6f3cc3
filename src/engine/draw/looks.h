#pragma once
// Pictures as they are drawn without a graphics card: in their final size, mirrored and grey, with their empty parts known.
// Made at the first drawing; the longest unused go when the store is full, but none that was used since the last whole
// painting: a screen that needs more than the store holds would otherwise make all its pictures anew again and again.
// A frame makes only so many: memory that the process touches for the first time costs far more than drawing does.
#include <list>
#include <unordered_map>
#include <vector>

#include "engine/draw/blend.h"
#include "engine/draw/stretch.h"
#include "engine/draw/texture.h"

struct LookKey {
  uint32_t texture;
  Stretch::Part part;  // to 0x0: all pixels as they are, for turning
  bool grey;
  friend bool operator==(const LookKey&, const LookKey&) = default;
};

class Look {
 public:
  struct Row {
    const uint32_t* pixels;  // what its runs count from
    uint32_t firstRun, endRun;
  };

  Look(const Texture& texture, const LookKey& key);
  int w() const { return w_; }  // its rows count from the part's `top`
  int h() const { return static_cast<int>(rows_.size()); }
  const uint32_t* pixels(int y) const { return rows_[y].pixels; }
  const Run* runs(int y) const { return runs_.data() + rows_[y].firstRun; }
  const Run* runsEnd(int y) const { return runs_.data() + rows_[y].endRun; }
  size_t bytes() const { return bytes_; }
  bool opaque() const { return opaque_; }  // in every pixel
  bool solid() const;                      // large and without a hole, as scenery is

 private:
  void borrow(const Texture::Part& lasting);
  void copy(Stretch rows, int top, bool grey, bool withEmptyStretches);
  void keepBlock();
  int w_;
  bool opaque_ = false;
  std::vector<Row> rows_;
  std::vector<Run> runs_;
  std::vector<std::vector<uint32_t>> blocks_;  // small, so that each fits where one of any other look has gone
  size_t bytes_ = 0;
};

class Looks : public TextureKeeper {
 public:
  void limit(size_t bytes) { mostBytes_ = bytes; }
  void nextFrame(bool whole);  // whether all of the window is painted in it, so that what it shows is used
  // Valid until the next call.
  const Look& get(const Texture& texture, const LookKey& key);
  const Look* getIfCheap(const Texture& texture, const LookKey& key);  // none: this frame has made enough of them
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
  const Look* find(const LookKey& key);
  const Look& add(const Texture& texture, const LookKey& key);
  Entries::iterator drop(Entries::iterator entry);
  void dropForgotten();
  void dropUnused();
  Entries entries_;
  std::unordered_map<LookKey, Entries::iterator, Hash> byKey_;
  std::vector<uint32_t> forgotten_;  // textures; a window that closes ends hundreds at once
  size_t mostBytes_ = 0, bytes_ = 0, madeInThisFrame_ = 0;
  int64_t frame_ = 0, lastWhole_ = 0;
  int64_t shownSince_ = 0;  // the last whole frame before this one: what is in sight was used in it or later
};
