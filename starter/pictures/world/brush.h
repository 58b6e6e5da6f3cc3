#pragma once
// The strokes for the world: light falls from the upper left, every body has a thin dark rim. Paths are added to the pen first, then
// `solid`, `flat` or `stroke` uses them up.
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

constexpr Colour dim(Colour c, double share) { return mix(c, fade(hex(0x2A1C2E), c.a), share); }  // shadows outdoors are cool

// Chance that stays the same: the same place or name always gives the same number.
uint32_t seedOf(std::string_view name);
double chance(uint32_t seed);  // 0 to 1
double chance(int x, int y, int salt = 0);

// Paths
void oval(cairo_t* pen, Point middle, double rx, double ry);
void curve(cairo_t* pen, const std::vector<Point>& points, bool closed = true);  // soft, through all points
void polygon(cairo_t* pen, const std::vector<Point>& points);
void stick(cairo_t* pen, Point a, Point b, double ra, double rb);  // rounded, thicker at one end

// Paint
void solid(cairo_t* pen, Colour colour, double rim = .9, double shade = .3);  // parts of one path melt into one body
void flat(cairo_t* pen, Colour colour);
void stroke(cairo_t* pen, Colour colour, double width);
void glow(cairo_t* pen, Point middle, double rx, double ry, Colour colour);  // in a dark colour a soft shadow

}  // namespace art
