#pragma once
// The pixels of textures. For code that draws to the window or creates pictures; screens use only the class Frame.
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/ref.h"

// A decoded picture: rows of 32-bit pixels from the top, with alpha in the highest byte and premultiplied colours.
struct Pixels {
  Pixels(int width, int height);  // the pixels are not initialised
  int w, h;
  std::unique_ptr<uint32_t[]> data;
  uint32_t* row(int y) { return data.get() + static_cast<size_t>(y) * w; }
  const uint32_t* row(int y) const { return data.get() + static_cast<size_t>(y) * w; }
};

// A compressed picture, which takes about a fifth of the memory. Any part of it can be read without the rest.
class PackedPixels {
 public:
  static constexpr int TILE_W = 64, TILE_H = 16;
  explicit PackedPixels(const Pixels& pixels);
  PackedPixels(int width, int height);                                 // to be filled from the top with addStrip()
  void addStrip(const uint32_t* rows);                                 // adds the next TILE_H rows, or the remaining ones
  void read(int x, int y, int width, int height, uint32_t* to) const;  // writes rows without gaps
  size_t bytes() const { return bytes_; }
  const int w, h;

 private:
  std::vector<std::vector<uint8_t>> strips_;  // compressed pixels
  std::vector<uint32_t> starts_;              // where each tile begins in its strip
  size_t bytes_ = 0;
};

class Texture : public RefCounted {
 public:
  Texture(std::string path, std::shared_ptr<const PackedPixels> pixels);  // pixels of a file, from which they can be read again
  Texture(std::string path, int width, int height);                       // a file that is read when the texture is drawn
  // `sharp` is for text: if it would be stretched by less than a pixel, it keeps its own size, so that it is not blurred.
  explicit Texture(std::shared_ptr<const Pixels> pixels, bool sharp = false);
  ~Texture() override;

  const uint32_t id;  // never used twice
  const int w, h;
  const bool sharp;
  struct Part {
    const uint32_t* pixels;
    int rowLength;
  };
  // Whether parts stay valid; otherwise only until the next part() of any texture.
  bool hasLastingPixels() const { return pixels_ != nullptr; }
  Part part(int x, int y, int width, int height) const;  // reads the file again if its pixels were dropped
  Part whole() const { return part(0, 0, w, h); }
  int countDrawing(int toW, int toH) const;  // counts a drawing; returns how many drawings in a row had this size
  void dropPixels() const;                   // called when the graphics card has a copy: frees the pixels of a file

  // For a picture that would delay the frame: a background thread reads it, and then it fades in.
  void readInBackground();
  int fadeInOpacity() const;                // opacity: below 255 while it fades in, 0 while its file is still being read
  static void loadImmediately(bool value);  // true: all pictures count as loaded, and are read immediately if needed

  static size_t bytesOfAllTextures();

 private:
  void keepPacked(std::shared_ptr<const PackedPixels> pixels) const;
  void keepPackedOrEmpty(std::shared_ptr<const PackedPixels> read) const;
  std::string path_;
  mutable int lastW_ = 0, lastH_ = 0, drawings_ = 0;
  Owner reading_;
  // Time in ms at which the picture arrived from the background thread and began to fade in. INT64_MAX = the thread is still reading it,
  // nullopt = it is fully visible.
  mutable std::optional<int64_t> arrivedAtMs_;
  std::shared_ptr<const Pixels> pixels_;  // uncompressed pixels; a texture has either these or packed_
  mutable std::shared_ptr<const PackedPixels> packed_;
};

// Base class for stores that keep something for each texture: forget() is called when a texture is destroyed.
class TextureKeeper {
 public:
  TextureKeeper();
  virtual ~TextureKeeper();
  virtual void forget(const Texture& texture) = 0;
};
