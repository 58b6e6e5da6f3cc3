#pragma once
// Outlines. A Path adds its outline to the pen's current path. The functions in strokes.h then fill it or draw it.
#include <cairo.h>

#include <functional>
#include <string>

namespace art {

using Path = std::function<void(cairo_t*)>;

Path box(double x, double y, double w, double h, double corner);
Path plaque(double x, double y, double w, double h, double notch);  // a rectangle with notched corners, like a lacquered name plate
Path disc(double x, double y, double rx, double ry = 0);
Path star(double x, double y, double outer, double inner, int points);
Path cog(double x, double y, double outer, double inner, int teeth);

// Reads an outline that is written like an SVG path, with M, L, Q, C and Z. There are also whole shapes: O x y r is a disc, E x y rx ry an
// ellipse, B x y w h r a box, S x y outer inner count a star, and G x y outer inner count a cog wheel. Overlapping outlines cut holes.
Path outline(const std::string& text);

}  // namespace art
