#pragma once
// The loops that draw pixels, where most of the drawing time is spent. Pixels are 0xAARRGGBB with premultiplied alpha.
#include <cstdint>

#include "engine/base/geometry.h"

// Factors by which a picture's alpha and colours are multiplied; 256 changes nothing. Each number holds two factors, one in each half.
struct TintFactors {
  uint32_t alphaGreen = 0x01000100, redBlue = 0x01000100;
  TintFactors() = default;
  explicit TintFactors(Colour tint);  // the tint's alpha is the opacity
  friend bool operator==(const TintFactors&, const TintFactors&) = default;
};

// For scaling: the source pixels from which one pixel of the result is mixed, and their shares, which add up to 256.
struct MixWeights {
  int first, count;
  const uint16_t* share;
};

struct Run {  // a part of a row without larger transparent gaps
  int16_t from, to;
  uint32_t opaque : 1;
  uint32_t at : 31;  // index of its first pixel in the picture's memory
};

struct PixelLoops {
  // Draws the runs of a row over the pixels at `to`, in the columns from `left` to `right` - 1.
  void (*drawRuns)(uint32_t* to, const uint32_t* pixels, const Run* run, const Run* end, int left, int right);
  void (*drawTintedRuns)(uint32_t* to, const uint32_t* pixels, const Run* run, const Run* end, int left, int right,
                         const TintFactors& factors);
  void (*blendTinted)(uint32_t* to, const uint32_t* from, int count, const TintFactors& factors);
  void (*blendColour)(uint32_t* to, uint32_t colour, int count);
  void (*mixRows)(uint32_t* to, const uint32_t* from, int rowLength, const MixWeights& rows, int count);
};
const PixelLoops& pixelLoops();  // the version with the widest registers that this processor has

uint32_t premultipliedPixel(Colour colour);
uint32_t greyed(uint32_t pixel);
