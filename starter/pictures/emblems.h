#pragma once
// Emblems: the little drawings on icons, medals and items. Each is a line of text in emblem_list.cpp.
#include <span>
#include <string_view>

#include "pictures/name.h"
#include "pictures/strokes.h"

namespace art {

// Parts from back to front on a field of 100 x 100, divided by ";". Each begins with its colour (see `paint`), then its outline.
struct Emblem {
  const char* words;
  const char* parts;
  double tilt = 0;
  char body = '*';  // the parts of this letter take the colour of a material in the name, such as 青铜
};
std::span<const Emblem> emblems();

// Draws parts as one body: a common dark outline first, then each part in relief. Colour letters: i ivory, w walnut, j jade, g gold,
// v vermilion, k ink, n night, a azure, p violet, l leaf, s steel, e skin, c clay, * the accent; behind it + lighter, - darker.
void paint(cairo_t* pen, const char* parts, Colour accent, double rim = 7);

// The emblem that fits the name, `size` wide about (x, y). A name without a known word gets one by its hash.
void emblem(cairo_t* pen, const Name& name, double x, double y, double size, double rim = 7);

}  // namespace art
