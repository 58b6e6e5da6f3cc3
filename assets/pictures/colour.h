/*
 * Defines colours as red, green, blue and opacity from 0 to 1, and mixes new tones from them.
 * Everything is constexpr, so the palette can feed other constants.
 */
#pragma once
// The palette of all pictures, and functions that derive other tones from it.
#include <algorithm>
#include <cstdint>

namespace art {

struct Colour {
  double r, g, b, a = 1;
};

// Reads 0xRRGGBB and leaves the opacity at 1. The red part isn't masked, so the bits above it must
// be zero.
constexpr Colour hex(uint32_t value) { return {(value >> 16) / 255., (value >> 8 & 255) / 255., (value & 255) / 255.}; }
// Multiplies the opacity instead of setting it: fading by .5 twice leaves .25.
constexpr Colour fade(Colour c, double alpha) { return {c.r, c.g, c.b, c.a * alpha}; }
constexpr double mix(double a, double b, double share) { return a + (b - a) * share; }
constexpr Colour mix(Colour a, Colour b, double share) {
  return {mix(a.r, b.r, share), mix(a.g, b.g, share), mix(a.b, b.b, share), mix(a.a, b.a, share)};
}

constexpr Colour ivory = hex(0xF6EBD3), walnut = hex(0x4A3423), jade = hex(0x3F8F7B), gold = hex(0xD9A441);
constexpr Colour vermilion = hex(0xC8452F), ink = hex(0x33261C), night = hex(0x1B2430);
constexpr Colour azure = hex(0x4A86B8), violet = hex(0x8E5FB0), leaf = hex(0x7DA453), steel = hex(0xB4C0C2);
constexpr Colour stone = hex(0x9A9182), skin = hex(0xF7D5B5), clay = hex(0x8A6140), rose = hex(0xE9A3A6);
constexpr Colour QUALITY_COLOURS[] = {stone, leaf, azure, violet, hex(0xDF8636), hex(0xE9C63F), vermilion};

// The light tone gets the opacity of c first, so mixing changes the colour but not the
// transparency.
constexpr Colour lighten(Colour c, double share) { return mix(c, fade(hex(0xFFF8E6), c.a), share); }
constexpr Colour darken(Colour c, double share) { return mix(c, fade(ink, c.a), share); }

// The same hue, bright enough for small texts on a dark ground.
constexpr Colour brighten(Colour c) {
  // Dividing by the largest channel lifts it to 1 and keeps the ratios, so at least one channel
  // must be above zero.
  double top = std::max({c.r, c.g, c.b});
  return lighten({c.r / top, c.g / top, c.b / top, c.a}, .3);
}

}  // namespace art
