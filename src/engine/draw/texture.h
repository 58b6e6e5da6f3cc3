#pragma once
// What stands behind a texture. For the painters and whoever makes pictures; screens see frames only.
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/ref.h"

// A decoded picture: rows of 32-bit pixels from the top, alpha in the highest byte, colours multiplied by it.
struct Pixels {
  Pixels(int width, int height);  // not cleared
  int w, h;
  std::unique_ptr<uint32_t[]> data;
  uint32_t* row(int y) { return data.get() + static_cast<size_t>(y) * w; }
  const uint32_t* row(int y) const { return data.get() + static_cast<size_t>(y) * w; }
};

// The same in about a fifth of the memory. Each part of it can be read on its own.
class PackedPixels {
 public:
  static constexpr int TILE_W = 64, TILE_H = 16;
  explicit PackedPixels(const Pixels& pixels);
  PackedPixels(int width, int height);                                 // to be filled from the top, strip by strip
  void addStrip(const uint32_t* rows);                                 // TILE_H of them, or what is left
  void read(int x, int y, int width, int height, uint32_t* to) const;  // rows without gaps
  size_t bytes() const { return bytes_; }
  const int w, h;

 private:
  std::vector<std::vector<uint8_t>> strips_;  // their codes
  std::vector<uint32_t> starts_;              // of each tile in its strip
  size_t bytes_ = 0;
};

class Texture : public RefCounted {
 public:
  Texture(std::string path, std::shared_ptr<const PackedPixels> pixels);       // from a file, where they can be read again
  Texture(std::string path, int width, int height);                            // read when somebody draws it
  explicit Texture(std::shared_ptr<const Pixels> pixels, bool sharp = false);  // a sharp one (text) is never stretched by a rounded edge
  ~Texture() override;

  const uint32_t id;  // never used twice
  const int w, h;
  const bool sharp;
  struct Part {
    const uint32_t* pixels;
    int rowLength;
  };
  bool lasting() const { return drawn_ != nullptr; }     // its parts stay valid; otherwise each only until the next is asked for
  Part part(int x, int y, int width, int height) const;  // reads the file again if its pixels were dropped
  Part whole() const { return part(0, 0, w, h); }
  int countDrawing(int toW, int toH) const;  // how often in a row it has now been drawn in this size
  void dropPixels() const;                   // a graphics card has them; does nothing without a file

  // A picture that would hold up the frame is read by a worker and fades in.
  void readInBackground();
  int presence() const;                    // as an opacity; at 0 nobody should ask for its pixels
  static void waitForLateOnes(bool wait);  // true: all count as there, and are read on the spot if need be

  static size_t allBytes();

 private:
  void hold(std::shared_ptr<const PackedPixels> pixels) const;
  void holdOrEmpty(std::shared_ptr<const PackedPixels> read) const;
  std::string path_;
  mutable int lastW_ = 0, lastH_ = 0, drawings_ = 0;
  Owner reading_;
  mutable std::optional<int64_t> cameAt_;  // while it is late
  std::shared_ptr<const Pixels> drawn_;    // one of the two
  mutable std::shared_ptr<const PackedPixels> packed_;
};

// Whoever keeps something for each texture hears when one has gone.
class TextureKeeper {
 public:
  TextureKeeper();
  virtual ~TextureKeeper();
  virtual void forget(const Texture& texture) = 0;
};
