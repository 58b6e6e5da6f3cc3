/*
 * Builds cairo paths, paints them, and derives repeatable random numbers from names and places.
 * The path functions only append, so several shapes can be gathered and painted as one body. The
 * paint functions leave their colour, line width and fill rule on the pen, whereas addOval and
 * drawGlow restore the transform they change.
 */
#include "pictures/world/brush.h"

#include <cmath>

namespace art {

uint32_t seedOf(std::string_view name) {
  uint32_t hash = 2166136261u;
  for (unsigned char c : name) hash = (hash ^ c) * 16777619u;
  // Multiplication carries only upwards, so the low bits are poorly mixed. Folding the high bits
  // in helps callers such as drawHouse, which takes the hash modulo 4.
  return hash ^ hash >> 15;
}
double stableRandom(uint32_t seed) {
  seed = (seed ^ 61 ^ seed >> 16) * 9u;
  seed = (seed ^ seed >> 4) * 0x27d4eb2du;
  // Dividing by 2 to the 32nd keeps the result below 1.
  return (seed ^ seed >> 15) / 4294967296.;
}
double stableRandom(int x, int y, int salt) {
  return stableRandom(static_cast<uint32_t>(x) * 73856093u ^ static_cast<uint32_t>(y) * 19349663u ^
                      static_cast<uint32_t>(salt) * 83492791u);
}

void addOval(cairo_t* pen, Point middle, double rx, double ry) {
  // A scale of zero would put the pen into an error state.
  if (rx < .1 || ry < .1) return;
  cairo_new_sub_path(pen);
  cairo_save(pen);
  cairo_translate(pen, middle.x, middle.y);
  cairo_scale(pen, rx, ry);
  cairo_arc(pen, 0, 0, 1, 0, 2 * pi);
  cairo_close_path(pen);
  // The path survives the restore, so a later stroke has an even width instead of a stretched one.
  cairo_restore(pen);
}

void addCurve(cairo_t* pen, const std::vector<Point>& points, bool closed) {
  int count = static_cast<int>(points.size());
  // A closed curve wraps round: with 4 points, -1 is point 3 and 5 is point 1. An open one repeats
  // its end points. There must be at least one point.
  auto at = [&](int i) { return points[static_cast<size_t>(closed ? (i + count) % count : std::clamp(i, 0, count - 1))]; };
  cairo_move_to(pen, points[0].x, points[0].y);
  for (int i = 0; i < (closed ? count : count - 1); ++i) {
    Point a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
    // Each handle is a sixth of the distance between the neighbours, so adjoining pieces share a
    // direction. For x = 0, 6, 12, 18 the handles lie at 8 and 10.
    cairo_curve_to(pen, b.x + (c.x - a.x) / 6, b.y + (c.y - a.y) / 6, c.x - (d.x - b.x) / 6, c.y - (d.y - b.y) / 6, c.x, c.y);
  }
  if (closed) cairo_close_path(pen);
}

void addPolygon(cairo_t* pen, const std::vector<Point>& points) {
  cairo_new_sub_path(pen);
  for (Point p : points) cairo_line_to(pen, p.x, p.y);
  cairo_close_path(pen);
}

void addStick(cairo_t* pen, Point a, Point b, double ra, double rb) {
  double along = std::atan2(b.y - a.y, b.x - a.x), length = std::hypot(b.x - a.x, b.y - a.y);
  // One circle lies within the other, so no common tangent exists and the larger circle is the
  // whole shape. This also keeps a length of zero out of the division.
  if (length <= std::abs(ra - rb)) return ra > rb ? addOval(pen, a, ra, ra) : addOval(pen, b, rb, rb);
  double side = std::acos((ra - rb) / length);
  cairo_new_sub_path(pen);
  // The first arc goes round the back of `a`, the second round the front of `b`; cairo joins them
  // with the straight sides.
  cairo_arc(pen, a.x, a.y, ra, along + side, along - side + 2 * pi);
  cairo_arc(pen, b.x, b.y, rb, along - side, along + side);
  cairo_close_path(pen);
}

void fillShaded(cairo_t* pen, Colour colour, double rim, double shade) {
  double left, top, right, bottom;
  cairo_path_extents(pen, &left, &top, &right, &bottom);
  if (rim > 0) {
    Colour edge = fade(dim(colour, .74), .85);
    cairo_set_source_rgba(pen, edge.r, edge.g, edge.b, edge.a);
    // The fill covers the inner half of the stroke, so twice the width leaves a rim of `rim`
    // outside.
    cairo_set_line_width(pen, rim * 2);
    cairo_set_line_join(pen, CAIRO_LINE_JOIN_ROUND);
    cairo_stroke_preserve(pen);
  }
  cairo_pattern_t* sunlight = cairo_pattern_create_linear(left, top, mix(left, right, .55), bottom);
  auto stop = [&](double where, Colour c) { cairo_pattern_add_color_stop_rgba(sunlight, where, c.r, c.g, c.b, c.a); };
  stop(0, lighten(colour, shade * 1.1));
  stop(.45, colour);
  stop(1, dim(colour, shade));
  cairo_set_source(pen, sunlight);
  // The pen holds its own reference to the pattern.
  cairo_pattern_destroy(sunlight);
  cairo_set_fill_rule(pen, CAIRO_FILL_RULE_WINDING);  // overlapping parts form one shape
  cairo_fill(pen);
}

void fillFlat(cairo_t* pen, Colour colour) {
  cairo_set_source_rgba(pen, colour.r, colour.g, colour.b, colour.a);
  cairo_set_fill_rule(pen, CAIRO_FILL_RULE_WINDING);
  cairo_fill(pen);
}

void strokePath(cairo_t* pen, Colour colour, double width) {
  cairo_set_source_rgba(pen, colour.r, colour.g, colour.b, colour.a);
  cairo_set_line_width(pen, width);
  cairo_set_line_cap(pen, CAIRO_LINE_CAP_ROUND);
  cairo_set_line_join(pen, CAIRO_LINE_JOIN_ROUND);
  cairo_stroke(pen);
}

void drawGlow(cairo_t* pen, Point middle, double rx, double ry, Colour colour) {
  cairo_save(pen);
  cairo_translate(pen, middle.x, middle.y);
  cairo_scale(pen, rx, ry);
  cairo_pattern_t* soft = cairo_pattern_create_radial(0, 0, 0, 0, 0, 1);
  // Opacity falls from full to 65% halfway and to 0 at the edge. The path must be empty on entry,
  // or its remains would be filled too.
  for (double out : {0., .5, 1.})
    cairo_pattern_add_color_stop_rgba(soft, out, colour.r, colour.g, colour.b, colour.a * (1 - out) * (1 + out * .6));
  cairo_set_source(pen, soft);
  cairo_pattern_destroy(soft);
  cairo_arc(pen, 0, 0, 1, 0, 2 * pi);
  cairo_fill(pen);
  cairo_restore(pen);
}

}  // namespace art
