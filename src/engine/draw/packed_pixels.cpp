// Each tile is compressed on its own, so that one frame of an animation can be read without the rest of its sprite sheet. Within a tile,
// each pixel is stored as its difference from the one before, mostly in one byte:
//
//   0 to 63     an earlier colour of the tile, by its index in `Colours::recent`
//   64 to 127   each of red, green and blue differs by -2 to 1
//   128 to 191  green differs by -32 to 31, red and blue by that plus -8 to 7 each, as the next byte says
//   192 to 220  the previous colour again, 1 to 29 times
//   221         the previous colour again, as often as the next byte says
//   222, 223    the colour itself follows: after 222 in three bytes, without alpha, which stays; after 223 in four
//   224 to 255  a soft edge or a glow: green differs by -16 to 15, red and blue by that plus -16 to 15 each, and alpha by
//               -32 to 31, as the next two bytes say
#include <algorithm>
#include <array>
#include <cstring>

#include "engine/base/divide.h"
#include "engine/draw/texture.h"

namespace {

constexpr int TILE_W = PackedPixels::TILE_W, TILE_H = PackedPixels::TILE_H;
constexpr uint8_t RECENT = 0, NEAR = 64, FAR = 128, REPEATED = 192, REPEATED_OFTEN = 221, SAME_ALPHA = 222, FULL = 223, SOFT = 224;
constexpr int MAX_SHORT_REPEATS = REPEATED_OFTEN - REPEATED, MAX_LONG_REPEATS = 255, MAX_CODE_BYTES = 5;

using Tile = std::array<uint32_t, TILE_W * TILE_H>;

struct Colours {  // state that writing and reading update in the same way
  uint32_t last = 0;
  std::array<uint32_t, 64> recent{};
  static uint32_t slot(uint32_t colour) { return colour * 0x9E3779B1u >> 26; }
  void remember(uint32_t colour) { recent[slot(colour)] = last = colour; }
};

uint32_t changed(uint32_t colour, int red, int green, int blue) {
  return (colour & 0xFF000000) | ((colour + (static_cast<uint32_t>(red) << 16)) & 0xFF0000) |
         ((colour + (static_cast<uint32_t>(green) << 8)) & 0xFF00) | ((colour + static_cast<uint32_t>(blue)) & 0xFF);
}

bool isWithin(int value, int half) { return value >= -half && value < half; }

uint8_t* writeTile(const uint32_t* pixels, int rowLength, int w, int h, uint8_t* codes) {
  Colours colours;
  int repeats = 0;
  auto code = [&](int value) { *codes++ = static_cast<uint8_t>(value); };
  auto endRun = [&] {
    for (; repeats > MAX_SHORT_REPEATS; repeats -= MAX_LONG_REPEATS) {
      code(REPEATED_OFTEN);
      code(std::min(repeats, MAX_LONG_REPEATS));
    }
    if (repeats > 0) code(REPEATED + repeats - 1);
    repeats = 0;
  };
  for (int y = 0; y < h; ++y, pixels += rowLength) {
    for (int x = 0; x < w; ++x) {
      uint32_t colour = pixels[x], last = colours.last;
      if (colour == last) {
        ++repeats;
        continue;
      }
      endRun();
      auto difference = [&](int shift) { return static_cast<int8_t>((colour >> shift) - (last >> shift)); };
      int alpha = difference(24), red = difference(16), green = difference(8), blue = difference(0);
      if (colours.recent[Colours::slot(colour)] == colour) {
        code(RECENT + static_cast<int>(Colours::slot(colour)));
      } else if (alpha == 0 && isWithin(red, 2) && isWithin(green, 2) && isWithin(blue, 2)) {
        code(NEAR + (red + 2) * 16 + (green + 2) * 4 + blue + 2);
      } else if (alpha == 0 && isWithin(green, 32) && isWithin(red - green, 8) && isWithin(blue - green, 8)) {
        code(FAR + green + 32);
        code((red - green + 8) * 16 + blue - green + 8);
      } else if (isWithin(alpha, 32) && isWithin(green, 16) && isWithin(red - green, 16) && isWithin(blue - green, 16)) {
        int further = (alpha + 32) << 10 | (red - green + 16) << 5 | (blue - green + 16);
        code(SOFT + green + 16);
        code(further & 255);
        code(further >> 8);
      } else {
        code(alpha == 0 ? SAME_ALPHA : FULL);
        for (int shift : {0, 8, 16}) code(static_cast<int>(colour >> shift & 255));
        if (alpha != 0) code(static_cast<int>(colour >> 24));
      }
      colours.remember(colour);
    }
  }
  endRun();
  return codes;
}

void readTile(const uint8_t* code, int count, Tile& tile) {
  Colours colours;
  for (int i = 0; i < count;) {
    int value = *code++;
    if (value >= REPEATED && value <= REPEATED_OFTEN) {
      int repeats = value == REPEATED_OFTEN ? *code++ : value - REPEATED + 1;
      std::fill_n(&tile[i], repeats, colours.last);
      i += repeats;
      continue;
    }
    uint32_t colour = colours.last;
    if (value < NEAR) {
      colour = colours.recent[value];
    } else if (value < FAR) {
      colour = changed(colour, (value >> 4 & 3) - 2, (value >> 2 & 3) - 2, (value & 3) - 2);
    } else if (value < REPEATED) {
      int green = value - FAR - 32, further = *code++;
      colour = changed(colour, green + (further >> 4) - 8, green, green + (further & 15) - 8);
    } else if (value >= SOFT) {
      int green = value - SOFT - 16, further = code[0] | code[1] << 8;
      code += 2;
      colour = changed(colour, green + (further >> 5 & 31) - 16, green, green + (further & 31) - 16);
      colour += static_cast<uint32_t>((further >> 10) - 32) << 24;
    } else {
      colour = (value == FULL ? uint32_t{code[3]} << 24 : colour & 0xFF000000) | code[2] << 16 | code[1] << 8 | code[0];
      code += value == FULL ? 4 : 3;
    }
    colours.remember(colour);
    tile[i++] = colour;
  }
}

}  // namespace

PackedPixels::PackedPixels(int width, int height) : w(width), h(height) {}

PackedPixels::PackedPixels(const Pixels& pixels) : PackedPixels(pixels.w, pixels.h) {
  for (int y = 0; y < h; y += TILE_H) addStrip(pixels.row(y));
}

void PackedPixels::addStrip(const uint32_t* rows) {
  int height = std::min(TILE_H, h - static_cast<int>(strips_.size()) * TILE_H);
  thread_local std::vector<uint8_t> codes;  // is used again for each strip, because large buffers are slow to allocate
  codes.resize(std::max(codes.size(), static_cast<size_t>(w) * height * MAX_CODE_BYTES));
  uint8_t* end = codes.data();
  for (int x = 0; x < w; x += TILE_W) {
    starts_.push_back(static_cast<uint32_t>(end - codes.data()));
    end = writeTile(rows + x, w, std::min(TILE_W, w - x), height, end);
    bytes_ += sizeof(uint32_t);
  }
  bytes_ += strips_.emplace_back(codes.data(), end).size();
}

void PackedPixels::read(int x, int y, int width, int height, uint32_t* to) const {
  Tile tile;
  int tilesInRow = divideUp(w, TILE_W);
  for (int top = y / TILE_H * TILE_H; top < y + height; top += TILE_H) {
    for (int left = x / TILE_W * TILE_W; left < x + width; left += TILE_W) {
      int tileW = std::min(TILE_W, w - left), tileH = std::min(TILE_H, h - top);
      readTile(&strips_[top / TILE_H][starts_[top / TILE_H * tilesInRow + left / TILE_W]], tileW * tileH, tile);
      int from = std::max(x, left), end = std::min(x + width, left + tileW);
      for (int row = std::max(y, top); row < std::min(y + height, top + tileH); ++row) {
        std::memcpy(to + static_cast<size_t>(row - y) * width + (from - x), &tile[(row - top) * tileW + (from - left)], (end - from) * 4);
      }
    }
  }
}
