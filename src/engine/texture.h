#pragma once
// What stands behind a texture. For the painters and whoever makes pictures; screens see frames only.
#include <cstdint>
#include <memory>
#include <string>

#include "engine/ref.h"

// A decoded picture: rows of 32-bit pixels from the top, alpha in the highest byte, colours multiplied by it.
struct Pixels {
  Pixels(int width, int height);                            // not cleared
  int w, h;
  std::unique_ptr<uint32_t[]> data;
  uint32_t* row(int y) { return data.get() + static_cast<size_t>(y) * w; }
  const uint32_t* row(int y) const { return data.get() + static_cast<size_t>(y) * w; }
};

class Texture : public RefCounted {
 public:
  // `path` is where the pixels can be read again; "" = nowhere. A sharp one (text) is never stretched by a rounded edge.
  Texture(std::string path, std::shared_ptr<const Pixels> pixels, bool sharp = false);
  Texture(std::string path, int width, int height, bool sharp = false);   // read when somebody draws it
  ~Texture() override;

  const uint32_t id;                                        // never used twice
  const int w, h;
  const bool sharp;
  const Pixels& pixels() const;                             // reads them again if they were dropped
  void dropPixels() const;                                  // a graphics card has them; does nothing without a path

  static size_t allBytes();

 private:
  std::string path_;
  mutable std::shared_ptr<const Pixels> pixels_;
};

// Whoever keeps something for each texture hears when one has gone.
class TextureKeeper {
 public:
  TextureKeeper();
  virtual ~TextureKeeper();
  virtual void forget(const Texture& texture) = 0;
};
