#pragma once
// Drawing functions for everything on the map. Light comes from the upper left, and every body has a thin dark rim. Add paths to the pen
// first, then draw them with solid(), flat() or stroke(), which also remove the paths.
#include <cairo.h>

#include <cstdint>
#include <numbers>
#include <string_view>
#include <vector>

#include "pictures/colour.h"

namespace art {

constexpr double pi = std::numbers::pi;
struct Point {
  double x, y;
};

// Darkens a colour with the bluish tone of outdoor shadows.
constexpr Colour dim(Colour c, double share) { return mix(c, fade(hex(0x2A1C2E), c.a), share); }

// Random numbers that always stay the same for the same place or name.
uint32_t seedOf(std::string_view name);
double chance(uint32_t seed);  // 0 to 1
double chance(int x, int y, int salt = 0);

// Paths
void oval(cairo_t* pen, Point middle, double rx, double ry);
void curve(cairo_t* pen, const std::vector<Point>& points, bool closed = true);  // a smooth curve through all points
void polygon(cairo_t* pen, const std::vector<Point>& points);
void stick(cairo_t* pen, Point a, Point b, double ra, double rb);  // a line with round ends, whose thickness changes from ra to rb

// Paint
void solid(cairo_t* pen, Colour colour, double rim = .9, double shade = .3);  // overlapping parts of the path form one body
void flat(cairo_t* pen, Colour colour);
void stroke(cairo_t* pen, Colour colour, double width);
void glow(cairo_t* pen, Point middle, double rx, double ry, Colour colour);  // with a dark colour, it is a soft shadow

}  // namespace art
