#pragma once
// Pictures prepared for drawing without a graphics card: in their final size, mirrored or grey, with their transparent parts known. A
// picture is prepared when it is first drawn. When the store is full, the least recently used ones are dropped, but none that was used
// since the latest full repaint: otherwise a screen that needs more than the store holds would prepare all its pictures again and again.
// Only a limited amount is prepared in each frame, because memory that the process uses for the first time costs far more than drawing
// does.
#include <list>
#include <unordered_map>
#include <vector>

#include "engine/draw/blend.h"
#include "engine/draw/stretch.h"
#include "engine/draw/texture.h"

struct PictureKey {
  uint32_t texture;
  Stretch::Part part;  // with a target size of 0x0, all pixels are kept as they are, for rotated drawing
  bool grey;
  friend bool operator==(const PictureKey&, const PictureKey&) = default;
};

class PreparedPicture {
 public:
  struct Row {
    const uint32_t* pixels;  // Run::at of this row's runs is an index into this memory
    uint32_t firstRun, endRun;
  };

  PreparedPicture(const Texture& texture, const PictureKey& key);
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
  std::vector<std::vector<uint32_t>> blocks_;  // small, so that each fits into memory that another picture has freed
  size_t bytes_ = 0;
};

class PreparedPictures : public TextureKeeper {
 public:
  void limitBytes(size_t bytes) { maxBytes_ = bytes; }
  void beginFrame(bool isFullRepaint);  // a full repaint uses all visible pictures
  // The result is valid until the next call.
  const PreparedPicture& get(const Texture& texture, const PictureKey& key);
  // nullptr if the picture is not prepared yet and this frame has prepared enough.
  const PreparedPicture* getIfCheap(const Texture& texture, const PictureKey& key);
  void forget(const Texture& texture) override;

 private:
  struct Hash {
    size_t operator()(const PictureKey& key) const;
  };
  struct Entry {
    PictureKey key;
    PreparedPicture picture;
    int64_t lastUsedFrame;  // number of the latest frame that used the picture
  };
  using Entries = std::list<Entry>;  // most recently used first
  const PreparedPicture* find(const PictureKey& key);
  const PreparedPicture& add(const Texture& texture, const PictureKey& key);
  Entries::iterator drop(Entries::iterator entry);
  void dropPicturesOfDestroyedTextures();
  void dropUnused();
  Entries entries_;
  std::unordered_map<PictureKey, Entries::iterator, Hash> byKey_;
  std::vector<uint32_t> destroyedTextures_;  // ids of destroyed textures, collected because a closing window destroys hundreds at once
  size_t maxBytes_ = 0, bytes_ = 0, bytesMadeInThisFrame_ = 0;
  int64_t frame_ = 0, lastFullRepaint_ = 0;
  int64_t allShownSince_ = 0;  // number of the latest earlier frame with a full repaint; all visible pictures were used in it or later
};
