/*
 * Builds outlines as functions that add themselves to a cairo pen's current path and leave filling
 * and stroking to others. Each Path copies its numbers or text, so it can be kept and used
 * repeatedly. outline is the general one: it reads steps from a text and calls disc, box, star and
 * cog for whole shapes; star and cog are both rings.
 */
#include "pictures/shapes.h"

#include <cmath>
#include <sstream>

namespace art {

Path box(double x, double y, double w, double h, double corner) {
  return [=](cairo_t* pen) {
    cairo_new_sub_path(pen);
    // Only the four corners are written; cairo_arc itself adds the straight line from the end of
    // one arc to the start of the next. corner should be at most half the shorter side.
    cairo_arc(pen, x + w - corner, y + corner, corner, -M_PI / 2, 0);
    cairo_arc(pen, x + w - corner, y + h - corner, corner, 0, M_PI / 2);
    cairo_arc(pen, x + corner, y + h - corner, corner, M_PI / 2, M_PI);
    cairo_arc(pen, x + corner, y + corner, corner, M_PI, M_PI * 1.5);
    cairo_close_path(pen);
  };
}

Path plaque(double x, double y, double w, double h, double notch) {
  return [=](cairo_t* pen) {
    cairo_new_sub_path(pen);
    cairo_arc_negative(pen, x, y, notch, M_PI / 2, 0);
    cairo_arc_negative(pen, x + w, y, notch, M_PI, M_PI / 2);
    cairo_arc_negative(pen, x + w, y + h, notch, M_PI * 1.5, M_PI);
    cairo_arc_negative(pen, x, y + h, notch, 0, -M_PI / 2);
    cairo_close_path(pen);
  };
}

Path disc(double x, double y, double rx, double ry) {
  return [=](cairo_t* pen) {
    cairo_save(pen);
    cairo_translate(pen, x, y);
    // The scale makes the unit circle an ellipse, or a circle if ry is left at 0. cairo_restore
    // brings back the old scale but keeps the path, so a later stroke has an even width.
    cairo_scale(pen, rx, ry > 0 ? ry : rx);
    cairo_new_sub_path(pen);
    cairo_arc(pen, 0, 0, 1, 0, 2 * M_PI);
    cairo_close_path(pen);
    cairo_restore(pen);
  };
}

// An outline with `corners` points on an outer circle, then as many on an inner one, and so on, `count` times.
static Path ring(double x, double y, double outer, double inner, int count, int corners) {
  return [=](cairo_t* pen) {
    cairo_new_sub_path(pen);
    // A star of 5 has 10 points, 36 degrees apart, starting at the top. A cog repeats each radius
    // for two points, and half a step back in the angle centres its first tooth at the top.
    for (int i = 0; i < count * 2 * corners; ++i) {
      double r = i / corners % 2 ? inner : outer;
      double angle = M_PI * (i - .5 * (corners - 1)) / count / corners - M_PI / 2;
      cairo_line_to(pen, x + r * std::cos(angle), y + r * std::sin(angle));
    }
    cairo_close_path(pen);
  };
}

Path star(double x, double y, double outer, double inner, int points) { return ring(x, y, outer, inner, points, 1); }
Path cog(double x, double y, double outer, double inner, int teeth) { return ring(x, y, outer, inner, teeth, 2); }

static void quadraticTo(cairo_t* pen, double cx, double cy, double x, double y) {
  double fromX, fromY;
  cairo_get_current_point(pen, &fromX, &fromY);
  // A cubic curve equals the quadratic one if its control points lie two thirds of the way from
  // each end to (cx, cy).
  cairo_curve_to(pen, fromX + (cx - fromX) * 2 / 3, fromY + (cy - fromY) * 2 / 3, x + (cx - x) * 2 / 3, y + (cy - y) * 2 / 3, x, y);
}

Path outline(const std::string& text) {
  return [text](cairo_t* pen) {
    std::istringstream in(text);
    double v[6];
    auto read = [&](int count) {
      for (int i = 0; i < count; ++i) in >> v[i];
    };
    // Each step needs its own letter and absolute coordinates; unknown letters are skipped.
    for (char step; in >> step;) switch (step) {
        case 'M':
          read(2);
          cairo_move_to(pen, v[0], v[1]);
          break;
        case 'L':
          read(2);
          cairo_line_to(pen, v[0], v[1]);
          break;
        case 'Q':
          read(4);
          quadraticTo(pen, v[0], v[1], v[2], v[3]);
          break;
        case 'C':
          read(6);
          cairo_curve_to(pen, v[0], v[1], v[2], v[3], v[4], v[5]);
          break;
        case 'Z': cairo_close_path(pen); break;
        case 'O':
          read(3);
          disc(v[0], v[1], v[2])(pen);
          break;
        case 'E':
          read(4);
          disc(v[0], v[1], v[2], v[3])(pen);
          break;
        case 'B':
          read(5);
          box(v[0], v[1], v[2], v[3], v[4])(pen);
          break;
        case 'S':
          read(5);
          star(v[0], v[1], v[2], v[3], static_cast<int>(v[4]))(pen);
          break;
        case 'G':
          read(5);
          cog(v[0], v[1], v[2], v[3], static_cast<int>(v[4]))(pen);
          break;
        default: break;
      }
  };
}

}  // namespace art
