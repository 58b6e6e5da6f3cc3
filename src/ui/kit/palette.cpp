/*
 * Adapts colours from messages and tables to the background they appear on. readable() first looks
 * for a fixed replacement; other colours are scaled to a brightness limit, and white is mixed in
 * where scaling cannot reach it.
 */
#include "ui/kit/palette.h"

#include <algorithm>
#include <cmath>

#include "engine/base/find.h"

namespace palette {

namespace {

constexpr float MIN_BRIGHTNESS_ON_DARK = 0.3f, MAX_BRIGHTNESS_ON_IVORY = 0.105f;

// Messages and data tables use glaring colours. Each is replaced by a matching colour of the palette.
struct Replacement {
  Colour glaring, onIvory, onDark;
};
constexpr Colour LEAF = Colour::hex(0x356324), AZURE = Colour::hex(0x285D8E), VIOLET = Colour::hex(0x6C3C9C);
constexpr Colour YELLOW = Colour::hex(0xFFF45C), AMBER = Colour::hex(0x844400);
constexpr Colour BRIGHT_GREEN = Colour::hex(0x9FE37A), BRIGHT_AZURE = Colour::hex(0x7CC8F5), BRIGHT_VIOLET = Colour::hex(0xE0B4FA);
constexpr Replacement REPLACEMENTS[] = {{Colour::hex(0x00FF00), LEAF, BRIGHT_GREEN},
                                        {Colour::hex(0x28B728), LEAF, BRIGHT_GREEN},
                                        {Colour::hex(0x007F00), LEAF, BRIGHT_GREEN},
                                        {Colour::hex(0x00FFFF), AZURE, BRIGHT_AZURE},
                                        {Colour::hex(0x34C1EC), AZURE, BRIGHT_AZURE},
                                        {Colour::hex(0xF000D6), VIOLET, BRIGHT_VIOLET},
                                        {Colour::hex(0xFF0000), vermilion, brightVermilion},
                                        {Colour::hex(0xC10000), vermilion, brightVermilion},
                                        {Colour::hex(0x995F00), AMBER, brightGold},
                                        {YELLOW, AMBER, YELLOW},
                                        {Colour::hex(0xFFF35B), AMBER, YELLOW}};  // in questions about tasks

float perceivedBrightness(Colour colour) {  // 0 to 1
  // Squaring approximates the gamma curve of the screen. Brightness therefore grows with the
  // square of a channel, which is why readable() takes a square root.
  auto channel = [](uint8_t value) { return static_cast<float>(value) / 255 * static_cast<float>(value) / 255; };
  return 0.21f * channel(colour.r) + 0.72f * channel(colour.g) + 0.07f * channel(colour.b);
}

}  // namespace

Colour readable(Colour colour, Colour text) {
  float brightness = perceivedBrightness(colour);
  // The background is inferred from its usual text: dark text means ivory, bright text means a
  // dark background.
  bool isOnIvory = perceivedBrightness(text) < 0.3f;
  if (auto* replacement = findBy(REPLACEMENTS, colour, &Replacement::glaring))
    return isOnIvory ? replacement->onIvory : replacement->onDark;
  float target = isOnIvory ? std::min(brightness, MAX_BRIGHTNESS_ON_IVORY) : std::max(brightness, MIN_BRIGHTNESS_ON_DARK);
  if (brightness == target) return colour;
  float maxPart = static_cast<float>(std::max({colour.r, colour.g, colour.b, uint8_t{1}}));
  // The second limit keeps the largest channel within 255. White on ivory has brightness 1, so the
  // factor is about 0.324 and the result is (82, 82, 82).
  float factor = brightness > 0 ? std::min(std::sqrt(target / brightness), 255 / maxPart) : 0;
  // The share of white that is mixed in, because pure blue and red are too dark even at full brightness.
  float white = factor * factor * brightness < target * 0.99f ? std::sqrt(target) / 2 : 0;
  // Pure blue on dark has brightness 0.07 and cannot be scaled up, so the factor is 1 and white
  // about 0.274: (0, 0, 255) becomes (69, 69, 255). Black becomes a grey of 69.
  auto channel = [&](uint8_t value) {
    float bright = static_cast<float>(value) * factor;
    return static_cast<uint8_t>(bright + (255 - bright) * white);
  };
  return {channel(colour.r), channel(colour.g), channel(colour.b), colour.a};
}

}  // namespace palette
