/*
 * Wraps cairo for the other drawing code: a Picture holds a surface with its pen, and the
 * functions put a colour and a Path on a pen. fillGradient and drawLine are the building blocks of
 * drawRelief. The pen's settings carry over from one call to the next, except between cairo_save
 * and cairo_restore.
 */
#include "pictures/strokes.h"

#include <cmath>

namespace art {

// The surface must be made before the pen, which the order of the members in the class ensures.
// Copies share both.
Picture::Picture(int width, int height, Slice middle)
    : width_(width),
      height_(height),
      slice_(middle),
      surface_(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy),
      pen_(cairo_create(surface_.get()), cairo_destroy) {
  cairo_set_line_join(pen(), CAIRO_LINE_JOIN_ROUND);
}

void setColour(cairo_t* pen, Colour c) {
  cairo_set_source_rgba(pen, c.r, c.g, c.b, c.a);
  cairo_set_fill_rule(pen, CAIRO_FILL_RULE_EVEN_ODD);  // overlapping outlines cut holes
}

void fillPath(cairo_t* pen, const Path& path, Colour colour) {
  setColour(pen, colour);
  path(pen);
  cairo_fill(pen);
}

void drawLine(cairo_t* pen, const Path& path, Colour colour, double width) {
  setColour(pen, colour);
  path(pen);
  cairo_set_line_width(pen, width);
  cairo_stroke(pen);
}

void drawHalo(cairo_t* pen, const Path& path, Colour colour, double radius) {
  for (double r = radius; r >= 1; r -= 1) drawLine(pen, path, fade(colour, .9 / radius), r * 2);
}

void fillGradient(cairo_t* pen, const Path& path, const std::vector<Colour>& fromTopToBottom) {
  double left, top, right, bottom;
  setColour(pen, fromTopToBottom[0]);
  cairo_new_path(pen);
  path(pen);
  cairo_path_extents(pen, &left, &top, &right, &bottom);
  cairo_pattern_t* colours = cairo_pattern_create_linear(0, top, 0, bottom);
  double stop = 0;
  for (Colour c : fromTopToBottom) {
    cairo_pattern_add_color_stop_rgba(colours, stop, c.r, c.g, c.b, c.a);
    // Three colours get the stops 0, .5 and 1. The list must not be empty.
    stop += 1. / static_cast<double>(fromTopToBottom.size() - 1);
  }
  cairo_set_source(pen, colours);
  cairo_fill(pen);
  cairo_pattern_destroy(colours);
}

// Colours the part of a shape that the same shape, moved by `shift`, does not cover. This is its lit or its shaded edge.
static void edge(cairo_t* pen, const Path& path, double shift, Colour colour) {
  constexpr double FAR_AWAY = 5000;
  cairo_save(pen);
  cairo_new_path(pen);
  // The huge rectangle and the shape are filled by the even-odd rule, so the colour goes
  // everywhere but into the shifted shape. drawRelief clips to the unshifted shape, which leaves a
  // thin strip: at the top for a positive shift, at the bottom for a negative one.
  cairo_rectangle(pen, -FAR_AWAY, -FAR_AWAY, 2 * FAR_AWAY, 2 * FAR_AWAY);
  cairo_translate(pen, 0, shift);
  path(pen);
  setColour(pen, colour);
  cairo_fill(pen);
  cairo_restore(pen);
}

void drawRelief(cairo_t* pen, const Path& path, Colour colour, double depth, double rim) {
  bool raised = depth > 0;
  fillGradient(pen, path, {lighten(colour, raised ? .2 : 0), colour, darken(colour, raised ? .16 : 0)});
  cairo_save(pen);
  path(pen);
  cairo_clip(pen);
  edge(pen, path, std::abs(depth), raised ? fade(hex(0xFFF8E6), .42 * colour.a) : fade(ink, .28 * colour.a));
  edge(pen, path, -std::abs(depth), raised ? fade(ink, .28 * colour.a) : fade(hex(0xFFF8E6), .42 * colour.a));
  // The clip ends before the rim, which lies half outside the shape.
  cairo_restore(pen);
  if (rim > 0) drawLine(pen, path, fade(ink, colour.a), rim);
}

void drawAt(cairo_t* pen, Place place, const std::function<void()>& draw) {
  cairo_save(pen);
  // Points are scaled first, then turned, then moved, in the reverse order of these calls.
  cairo_translate(pen, place.x, place.y);
  cairo_rotate(pen, place.degrees * M_PI / 180);
  cairo_scale(pen, place.scaleX, place.scaleY);
  draw();
  cairo_restore(pen);
}

}  // namespace art
