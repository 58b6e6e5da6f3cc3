#include "ui/kit/palette.h"

#include <algorithm>
#include <cmath>
#include <iterator>

namespace palette {

namespace {

constexpr float DARKEST_ON_NIGHT = 0.3f, LIGHTEST_ON_IVORY = 0.105f;

// Messages and data tables use glaring colours. Each is replaced by a matching colour of the palette.
struct Relative {
  Colour glaring, onIvory, onNight;
};
constexpr Colour LEAF = Colour::hex(0x356324), AZURE = Colour::hex(0x285D8E), VIOLET = Colour::hex(0x6C3C9C);
constexpr Colour YELLOW = Colour::hex(0xFFF45C), AMBER = Colour::hex(0x844400);
constexpr Colour BRIGHT_GREEN = Colour::hex(0x9FE37A), BRIGHT_AZURE = Colour::hex(0x7CC8F5), BRIGHT_VIOLET = Colour::hex(0xE0B4FA);
constexpr Relative RELATIVES[] = {{Colour::hex(0x00FF00), LEAF, BRIGHT_GREEN},
                                  {Colour::hex(0x28B728), LEAF, BRIGHT_GREEN},
                                  {Colour::hex(0x00FFFF), AZURE, BRIGHT_AZURE},
                                  {Colour::hex(0x34C1EC), AZURE, BRIGHT_AZURE},
                                  {Colour::hex(0xF000D6), VIOLET, BRIGHT_VIOLET},
                                  {Colour::hex(0xFF0000), vermilion, brightVermilion},
                                  {YELLOW, AMBER, YELLOW}};

float light(Colour colour) {  // perceived brightness, 0 to 1
  auto part = [](uint8_t value) { return static_cast<float>(value) / 255 * static_cast<float>(value) / 255; };
  return 0.21f * part(colour.r) + 0.72f * part(colour.g) + 0.07f * part(colour.b);
}

}  // namespace

Colour readable(Colour colour, Colour text) {
  float has = light(colour);
  bool onIvory = light(text) < 0.3f;
  if (auto relative = std::ranges::find(RELATIVES, colour, &Relative::glaring); relative != std::end(RELATIVES))
    return onIvory ? relative->onIvory : relative->onNight;
  float wanted = onIvory ? std::min(has, LIGHTEST_ON_IVORY) : std::max(has, DARKEST_ON_NIGHT);
  if (has == wanted) return colour;
  float most = static_cast<float>(std::max({colour.r, colour.g, colour.b, uint8_t{1}}));
  float factor = has > 0 ? std::min(std::sqrt(wanted / has), 255 / most) : 0;
  // The share of white that is mixed in, because pure blue and red are too dark even at full brightness.
  float white = factor * factor * has < wanted * 0.99f ? std::sqrt(wanted) / 2 : 0;
  auto part = [&](uint8_t value) {
    float bright = static_cast<float>(value) * factor;
    return static_cast<uint8_t>(bright + (255 - bright) * white);
  };
  return {part(colour.r), part(colour.g), part(colour.b), colour.a};
}

}  // namespace palette
