/*
 * Paints boards, frames, bubbles and bands as vector shapes, from the back layer to the front:
 * usually a soft halo, then bodies in relief, then thin lines and ornaments. Each call makes a new
 * Picture, draws through its pen and returns it, so the functions share no state besides the
 * palette. Many sizes are fixed numbers that fit together, so a change to a picture's size also
 * means changing its boxes and its middle slice.
 */
#include "pictures/emblems.h"
#include "pictures/pieces.h"

namespace art {

// Draws the same ornament in all four corners.
static void drawCornerOrnaments(const Picture& p, double inset, const char* parts, double size) {
  for (int i = 0; i < 4; ++i) {
    // The low bit of i picks the side and i / 2 the row: 0 is top left, 1 top right, 2 bottom
    // left, 3 bottom right.
    bool right = i % 2, low = i / 2;
    // Parts are drawn on a grid of 100 units, hence the division. A negative scale mirrors the
    // ornament so that it grows inwards: at width 112, inset 4 and size 38, the right one starts
    // at x 108 and its grid point 100 lands at 70.
    Place place{right ? p.width() - inset : inset, low ? p.height() - inset : inset, (right ? -size : size) / 100,
                (low ? -size : size) / 100};
    drawAt(p.pen(), place, [&] { drawParts(p.pen(), parts, gold, 5); });
  }
}

Picture board(Colour field, bool ornate) {
  static constexpr const char* CLOUD =
      "g M0 0 L84 0 Q100 2 98 16 Q94 30 80 26 Q70 20 78 12 L22 12 Q12 12 12 22 L12 78 Q20 70 26 80 Q30 94 16 98 Q2 100 0 84Z; "
      "g M22 22 L46 22 Q56 24 52 34 Q46 40 40 34 Q40 42 34 40 Q42 48 34 52 Q24 56 22 46Z";
  // 54 + 4 + 54 = 112. The corner ornaments reach about 43 pixels inwards and so stay clear of the
  // middle slice.
  Picture p(112, 112, {54, 54, 4, 4});
  drawHalo(p.pen(), box(7, 6, 98, 100, 12), fade(night, .5), 5);
  drawRelief(p.pen(), box(5, 4, 102, 102, 12), walnut, 2.5);
  drawLine(p.pen(), box(9.5, 8.5, 93, 93, 8), fade(gold, .75), 1.4);
  drawRelief(p.pen(), box(13, 12, 86, 86, 6), field, -2.5, 1.5);
  drawLine(p.pen(), box(18.5, 17.5, 75, 75, 4), fade(clay, .3), 1);
  if (ornate) drawCornerOrnaments(p, 4, CLOUD, 38);
  return p;
}

Picture surface(Colour field, double depth, Colour rim, int size, double corner) {
  Picture p(size, size, {size / 2 - 1, size / 2 - 1, 2, 2});
  Path body = box(2, 2, size - 4, size - 4, corner);
  drawRelief(p.pen(), body, field, depth, 0);
  drawLine(p.pen(), body, rim, 1.5);
  return p;
}

static Picture plain(int w, int h, Slice middle, Colour colour) {
  Picture p(w, h, middle);
  fillPath(p.pen(), box(0, 0, w, h, 0), colour);
  return p;
}
Picture shade() { return plain(12, 10, {5, 4, 2, 2}, night); }
Picture paper() { return plain(9, 9, {4, 4, 1, 1}, hex(0xFFF8E6)); }

Picture windowShadow() {
  Picture p(160, 160, {79, 79, 2, 2});
  drawHalo(p.pen(), box(40, 40, 80, 80, 12), fade(hex(0), .8), 36);
  return p;
}

Picture tipBoard() {
  Picture p(61, 79, {30, 39, 1, 1});
  drawHalo(p.pen(), box(5, 5, 51, 69, 8), fade(night, .5), 4);
  drawRelief(p.pen(), box(4, 4, 53, 71, 8), walnut, 1.5);
  drawRelief(p.pen(), box(8, 8, 45, 63, 5), mix(night, ink, .25), -1.5, 1);
  drawLine(p.pen(), plaque(11.5, 11.5, 38, 56, 6), fade(gold, .55), 1.2);
  return p;
}

Picture speechBubble() {
  // The bubble's tail lies left of column 36 and below row 10, so the middle slice doesn't cut
  // through it.
  Picture p(73, 40, {36, 10, 1, 1});
  Path body = outline("M12 2 L61 2 Q71 2 71 10 L71 20 Q71 29 61 29 L30 29 L16 38 L19 29 L12 29 Q2 29 2 20 L2 10 Q2 2 12 2Z");
  drawRelief(p.pen(), body, ivory, 1.5);
  return p;
}

Picture titlePlaque() {
  static constexpr const char* BOW = "g M0 50 Q30 10 50 50 Q70 10 100 50 Q70 90 50 50 Q30 90 0 50Z; v O50 50 13";
  Picture p(300, 54, {149, 26, 2, 2});
  drawHalo(p.pen(), plaque(5, 6, 290, 42, 12), fade(night, .4), 4);
  drawRelief(p.pen(), plaque(4, 4, 292, 44, 12), walnut, 2.5);
  drawLine(p.pen(), plaque(9, 9, 282, 34, 10), gold, 1.5);
  // The bows sit at x 32 and 268, and the left one is mirrored by its negative scale.
  for (double side : {-1., 1.})
    drawAt(p.pen(), {150 + side * 118, 26, side * .2, .2}, [&] {
      // Moves the middle of the bow's 100-unit grid to the origin, so that mirroring flips it in
      // place.
      cairo_translate(p.pen(), -50, -50);
      drawParts(p.pen(), BOW, gold);
    });
  return p;
}

Picture selection(int w, int h, Slice middle) {
  Picture p(w, h, middle);
  Path frame = box(7, 7, w - 14, h - 14, 9);
  drawHalo(p.pen(), frame, fade(gold, .7), 6);
  drawLine(p.pen(), frame, lighten(gold, .55), 3);
  return p;
}

Picture band(int w, int h, Colour colour, Slice middle, double inset, double fading) {
  Picture p(w, h, middle);
  cairo_pattern_t* shade = cairo_pattern_create_linear(0, 0, w, 0);
  auto stop = [&](double where, double alpha) { cairo_pattern_add_color_stop_rgba(shade, where, colour.r, colour.g, colour.b, alpha); };
  // The colour stays the same at alpha 0, so the ends fade without a change of tone. Keep fading
  // at .5 or less, or the two inner stops swap their order; .2 gives full strength from 20% to 80%
  // of the width.
  stop(0, 0);
  stop(fading, colour.a);
  stop(1 - fading, colour.a);
  stop(1, 0);
  cairo_set_source(p.pen(), shade);
  // Cairo's pen holds its own reference to the pattern, so giving up this one before the fill is
  // fine.
  cairo_pattern_destroy(shade);
  cairo_rectangle(p.pen(), 0, inset, w, h - 2 * inset);
  cairo_fill(p.pen());
  return p;
}

}  // namespace art
