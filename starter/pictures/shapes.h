#pragma once
// Outlines. A Path adds itself to the pen's current path; what is done with it is decided by the strokes.
#include <cairo.h>

#include <functional>
#include <string>

namespace art {

using Path = std::function<void(cairo_t*)>;

Path box(double x, double y, double w, double h, double corner);
Path plaque(double x, double y, double w, double h, double notch);  // corners cut inwards, like a lacquered name plate
Path disc(double x, double y, double rx, double ry = 0);
Path star(double x, double y, double outer, double inner, int points);
Path cog(double x, double y, double outer, double inner, int teeth);

// Reads an outline like the paths of SVG: M, L, Q, C, Z, and whole shapes: O x y r = disc, E x y rx ry = ellipse,
// B x y w h r = box, S x y outer inner count = star, G x y outer inner count = cog wheel. Overlapping outlines cut holes.
Path outline(const std::string& text);

}  // namespace art
