#pragma once
#include <cstdint>
#include <string>

struct PixelRows {
  const uint32_t* pixels;  // from the top row down; alpha is in the highest byte
  int w, h, rowLength;
};
enum class Alpha { kept, ignored };

bool savePng(const std::string& path, PixelRows rows, Alpha alpha);
