#pragma once
// A look is a picture prepared for drawing without a graphics card: in its final size, mirrored or grey, with its transparent parts known.
// It is made when the picture is first drawn. When the store is full, the least recently used looks are dropped, but none that was used
// since the latest full repaint: otherwise a screen that needs more than the store holds would make all its looks again and again. Only a
// limited amount is made in each frame, because memory that the process uses for the first time costs far more than drawing does.
#include <list>
#include <unordered_map>
#include <vector>

#include "engine/draw/blend.h"
#include "engine/draw/stretch.h"
#include "engine/draw/texture.h"

struct LookKey {
  uint32_t texture;
  Stretch::Part part;  // with a target size of 0x0, all pixels are kept as they are, for rotated drawing
  bool grey;
  friend bool operator==(const LookKey&, const LookKey&) = default;
};

class Look {
 public:
  struct Row {
    const uint32_t* pixels;  // Run::at of this row's runs is an index into this memory
    uint32_t firstRun, endRun;
  };

  Look(const Texture& texture, const LookKey& key);
  int w() const { return w_; }
  int h() const { return static_cast<int>(rows_.size()); }
  const uint32_t* pixels(int y) const { return rows_[y].pixels; }  // `y` counts from the part's `top`
  const Run* runs(int y) const { return runs_.data() + rows_[y].firstRun; }
  const Run* runsEnd(int y) const { return runs_.data() + rows_[y].endRun; }
  size_t bytes() const { return bytes_; }
  bool isOpaque() const { return isOpaque_; }
  bool isScenery() const;  // large and without transparent parts, like scenery

 private:
  void referTo(const Texture::Part& lasting);
  void copy(Stretch rows, int top, bool grey, bool withEmptyStretches);
  void storeBlock();
  int w_;
  bool isOpaque_ = false;
  std::vector<Row> rows_;
  std::vector<Run> runs_;
  std::vector<std::vector<uint32_t>> blocks_;  // small, so that each fits into memory that another look has freed
  size_t bytes_ = 0;
};

class Looks : public TextureKeeper {
 public:
  void limitBytes(size_t bytes) { maxBytes_ = bytes; }
  void beginFrame(bool isFullRepaint);  // a full repaint uses all visible looks
  // The result is valid until the next call.
  const Look& get(const Texture& texture, const LookKey& key);
  const Look* getIfCheap(const Texture& texture, const LookKey& key);  // nullptr if the look is not made yet and this frame has made enough
  void forget(const Texture& texture) override;

 private:
  struct Hash {
    size_t operator()(const LookKey& key) const;
  };
  struct Entry {
    LookKey key;
    Look look;
    int64_t lastUsedFrame;  // number of the latest frame that used the look
  };
  using Entries = std::list<Entry>;  // most recently used first
  const Look* find(const LookKey& key);
  const Look& add(const Texture& texture, const LookKey& key);
  Entries::iterator drop(Entries::iterator entry);
  void dropLooksOfDestroyedTextures();
  void dropUnused();
  Entries entries_;
  std::unordered_map<LookKey, Entries::iterator, Hash> byKey_;
  std::vector<uint32_t> destroyedTextures_;  // ids of destroyed textures, collected because a closing window destroys hundreds at once
  size_t maxBytes_ = 0, bytes_ = 0, bytesMadeInThisFrame_ = 0;
  int64_t frame_ = 0, lastFullRepaint_ = 0;
  int64_t allShownSince_ = 0;  // number of the latest earlier frame with a full repaint; all visible looks were used in it or later
};
