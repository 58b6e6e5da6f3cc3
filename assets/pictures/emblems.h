#pragma once
// Emblems are the small drawings on icons, medals and items. Each is a row in emblem_list.cpp.
#include <span>
#include <string_view>

#include "pictures/name.h"
#include "pictures/strokes.h"

namespace art {

// `parts` are separated by ";" and go from back to front, on a field of 100 x 100. Each has a colour (see drawParts()) and an outline (see
// shapes.h).
struct Emblem {
  const char* words;
  const char* parts;
  double tilt = 0;
  char body = '*';  // parts with this colour letter take the colour of a material in the picture's name, such as 青铜 (bronze)
};
std::span<const Emblem> emblems();

// Draws the parts as one body: first a common dark outline, then each part in relief. Colour letters: i ivory, w walnut, j jade, g gold,
// v vermilion, k ink, n night, a azure, p violet, l leaf, s steel, e skin, c clay, * the accent. A "+" after the letter makes the colour
// lighter, a "-" darker.
void drawParts(cairo_t* pen, const char* parts, Colour accent, double rim = 7);

// Draws the emblem that fits the name, `size` wide and centred at (x, y). If no emblem fits, the hash of the name chooses one, so that a
// picture always has the same emblem.
void drawEmblem(cairo_t* pen, const Name& name, double x, double y, double size, double rim = 7);

}  // namespace art
