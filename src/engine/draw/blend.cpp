/*
 * Compiles the pixel loops for one or two register widths, chooses between them at run time, and
 * does the colour arithmetic for single values. On x86-64 the first call of pixelLoops() tests the
 * processor and keeps the answer; elsewhere there are only the 16-byte loops.
 */
#include "engine/draw/blend.h"

#include <cstring>

constexpr uint32_t EVEN = 0x00FF00FF, ODD = 0xFF00FF00;  // masks of every second channel; the gaps leave room to multiply

namespace narrow {
#define LANE_BYTES 16
#include "engine/draw/blend_loops.h"
#undef LANE_BYTES
}  // namespace narrow

#ifdef __x86_64__
#ifdef __clang__
#pragma clang attribute push(__attribute__((target("avx2"))), apply_to = function)
#else
#pragma GCC push_options
#pragma GCC target("avx2")
#endif
namespace wide {
#define LANE_BYTES 32
#include "engine/draw/blend_loops.h"
#undef LANE_BYTES
}  // namespace wide
#ifdef __clang__
#pragma clang attribute pop
#else
#pragma GCC pop_options
#endif
const PixelLoops& pixelLoops() {
  static const PixelLoops& best = __builtin_cpu_supports("avx2") ? wide::loops : narrow::loops;
  return best;
}
#else
const PixelLoops& pixelLoops() { return narrow::loops; }
#endif

TintFactors::TintFactors(Colour tint) {
  // Rounds to the nearest step of 1/256. Full channel and full alpha give exactly 256, the factor
  // that changes nothing.
  auto factor = [&](int channel) { return static_cast<uint32_t>((channel * tint.a * 256 + 255 * 127) / (255 * 255)); };
  alphaGreen = factor(255) << 16 | factor(tint.g);
  redBlue = factor(tint.r) << 16 | factor(tint.b);
}

uint32_t premultipliedPixel(Colour colour) {
  auto premultiplied = [&](int channel) { return static_cast<uint32_t>((channel * colour.a + 127) / 255); };
  return static_cast<uint32_t>(colour.a) << 24 | premultiplied(colour.r) << 16 | premultiplied(colour.g) << 8 | premultiplied(colour.b);
}

uint32_t greyed(uint32_t pixel) {
  // The weights add up to 256, so a grey pixel keeps its value, and premultiplied colours stay
  // within their alpha.
  uint32_t light = ((pixel >> 16 & 255) * 77 + (pixel >> 8 & 255) * 150 + (pixel & 255) * 29) >> 8;
  return (pixel & 0xFF000000) | light << 16 | light << 8 | light;
}
