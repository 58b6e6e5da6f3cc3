#pragma once
// The hot pixel loops. Pixels are 0xAARRGGBB with premultiplied alpha.
#include <cstdint>

#include "engine/base/geometry.h"

// What the channels of a picture are multiplied by, 0..256: alpha and green, red and blue, each pair in the halves of a number.
struct Dye {
  uint32_t alphaGreen = 0x01000100, redBlue = 0x01000100;
  Dye() = default;
  explicit Dye(Colour tint);  // its alpha is the opacity
  friend bool operator==(const Dye&, const Dye&) = default;
};

// How much each pixel of a smaller or larger row takes from which pixels; the shares of one add up to 256.
struct Shares {
  int first, count;
  const uint16_t* share;
};

struct Run {  // a stretch of a row that is not all empty
  int16_t from, to;
  uint32_t opaque : 1;
  uint32_t at : 31;  // its first pixel in the picture's memory
};

struct PixelLoops {
  // The runs of a row, between `left` and `right`, are laid over what is there.
  void (*row)(uint32_t* to, const uint32_t* pixels, const Run* run, const Run* end, int left, int right);
  void (*rowDyed)(uint32_t* to, const uint32_t* pixels, const Run* run, const Run* end, int left, int right, const Dye& dye);
  void (*overDyed)(uint32_t* to, const uint32_t* from, int count, const Dye& dye);
  void (*overColour)(uint32_t* to, uint32_t colour, int count);
  void (*mixRows)(uint32_t* to, const uint32_t* from, int rowLength, const Shares& rows, int count);
};
const PixelLoops& pixelLoops();  // the widest that this processor has

uint32_t multiplied(Colour colour);
uint32_t greyed(uint32_t pixel);
