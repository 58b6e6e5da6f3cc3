#pragma once
// The colours of the look, for what code colours itself. Layouts name theirs.
#include "engine/base/geometry.h"

namespace palette {
inline constexpr Colour ivory = Colour::hex(0xF6EBD3);  // on dark ground
inline constexpr Colour ink = Colour::hex(0x33261C);    // on ivory
inline constexpr Colour clay = Colour::hex(0x70492C);   // the name of a value
inline constexpr Colour jade = Colour::hex(0x276151);
inline constexpr Colour gold = Colour::hex(0xD9A441);
inline constexpr Colour vermilion = Colour::hex(0xA52E1C);  // warnings

// The same hues for texts on dark ground.
inline constexpr Colour brightGold = Colour::hex(0xFFD17A);       // titles
inline constexpr Colour brightLeaf = Colour::hex(0xC9EE96);       // a gain, a condition that is met
inline constexpr Colour brightVermilion = Colour::hex(0xFF8A73);  // a loss, a condition that is not met
inline constexpr Colour stone = Colour::hex(0xB5AC9C);            // not yet reached

// The same hue, as dark or as light as it must be to be read where `text` can be read.
Colour readable(Colour colour, Colour text);
}  // namespace palette
