#pragma once
#include <cstdint>
#include <string_view>

constexpr int MAX_PICTURE_SIDE = 8192;

// The size of the picture according to the file's header; 0x0 if the file is neither PNG nor JPEG.
struct DeclaredSize {
  uint32_t w = 0, h = 0;
  // False for sizes that would fill the memory. A damaged or hostile file may claim such a size.
  bool isReasonable() const { return w > 0 && h > 0 && w <= MAX_PICTURE_SIDE && h <= MAX_PICTURE_SIDE; }
};
DeclaredSize declaredSize(std::string_view bytes);
