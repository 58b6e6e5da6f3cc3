#pragma once
// Drawing functions for everything on the map. Light comes from the upper left, and every body has a thin dark rim. Add paths to the pen
// first, then draw them with fillShaded(), fillFlat() or strokePath(), which also remove the paths.
#include <cairo.h>

#include <cstdint>
#include <numbers>
#include <string_view>
#include <vector>

#include "pictures/colour.h"

namespace art {

using std::numbers::pi;
struct Point {
  double x, y;
};

// Darkens a colour with the bluish tone of outdoor shadows.
constexpr Colour dim(Colour c, double share) { return mix(c, fade(hex(0x2A1C2E), c.a), share); }

uint32_t seedOf(std::string_view name);
double stableRandom(uint32_t seed);  // 0 to 1; the same for the same seed or place
double stableRandom(int x, int y, int salt = 0);

// Paths
void addOval(cairo_t* pen, Point middle, double rx, double ry);
void addCurve(cairo_t* pen, const std::vector<Point>& points, bool closed = true);  // a smooth curve through all points
void addPolygon(cairo_t* pen, const std::vector<Point>& points);
void addStick(cairo_t* pen, Point a, Point b, double ra, double rb);  // a line with round ends, whose thickness changes from ra to rb

// Paint
void fillShaded(cairo_t* pen, Colour colour, double rim = .9, double shade = .3);  // overlapping parts of the path form one body
void fillFlat(cairo_t* pen, Colour colour);
void strokePath(cairo_t* pen, Colour colour, double width);
void drawGlow(cairo_t* pen, Point middle, double rx, double ry, Colour colour);  // with a dark colour, it is a soft shadow

}  // namespace art
