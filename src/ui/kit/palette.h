#pragma once
// The colours of the interface, for code that sets a colour itself. Layouts refer to them by name.
#include "engine/base/geometry.h"

namespace palette {
inline constexpr Colour ivory = Colour::hex(0xF6EBD3);  // text on a dark background
inline constexpr Colour ink = Colour::hex(0x33261C);    // text on ivory
inline constexpr Colour clay = Colour::hex(0x70492C);   // captions of values
inline constexpr Colour jade = Colour::hex(0x276151);
inline constexpr Colour gold = Colour::hex(0xD9A441);
inline constexpr Colour vermilion = Colour::hex(0xA52E1C);  // warnings

// Brighter hues, for text on a dark background.
inline constexpr Colour brightGold = Colour::hex(0xFFD17A);       // titles
inline constexpr Colour brightLeaf = Colour::hex(0xC9EE96);       // a gain, a condition that is met
inline constexpr Colour brightVermilion = Colour::hex(0xFF8A73);  // a loss, a condition that is not met
inline constexpr Colour stone = Colour::hex(0xB5AC9C);            // not yet reached

// Darkens or lightens the colour until it is readable on a background where `text` is readable.
Colour readable(Colour colour, Colour text);
}  // namespace palette
