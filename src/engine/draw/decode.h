#pragma once
#include <cstdint>
#include <string_view>

constexpr int MOST_PIXELS_A_SIDE = 8192;

// What a file says of itself before it is decoded; 0x0 for one that is neither PNG nor JPEG.
struct PromisedSize {
  uint32_t w = 0, h = 0;
  // A damaged or hostile file may promise a picture that fills the memory.
  bool sober() const { return w > 0 && h > 0 && w <= MOST_PIXELS_A_SIDE && h <= MOST_PIXELS_A_SIDE; }
};
PromisedSize promisedSize(std::string_view bytes);
