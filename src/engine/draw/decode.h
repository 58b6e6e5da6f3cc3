#pragma once
#include <cstdint>
#include <string_view>

constexpr int MOST_PIXELS_A_SIDE = 8192;

// The size of the picture according to the file's header; 0x0 if the file is neither PNG nor JPEG.
struct PromisedSize {
  uint32_t w = 0, h = 0;
  // False for sizes that would fill the memory. A damaged or hostile file may claim such a size.
  bool sober() const { return w > 0 && h > 0 && w <= MOST_PIXELS_A_SIDE && h <= MOST_PIXELS_A_SIDE; }
};
PromisedSize promisedSize(std::string_view bytes);
