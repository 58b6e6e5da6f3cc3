/*
 * Paints buttons, tabs, medals, tick boxes, switches and the ring of a control pad. The states of
 * a control, such as on or selected, share their geometry and differ mainly in colour, so one can
 * replace the other without a shift. drawMedalBody draws on a pen it is given, so other pictures
 * can use it too: placeMedal does, and a change here alters those medals as well.
 */
#include "pictures/emblems.h"
#include "pictures/pieces.h"

namespace art {

Picture button(Colour colour, int w, int h) {
  Picture p(w, h, {w / 2 - 1, h / 2 - 1, 2, 2});
  drawHalo(p.pen(), plaque(4, 5, w - 8, h - 9, 7), fade(night, .45), 3);
  // The gold body ends 5 pixels above the bottom edge, which leaves room for the halo that sits
  // lower. The coloured face is 2.5 pixels further in on each side, so a gold rim remains.
  drawRelief(p.pen(), plaque(3, 2, w - 6, h - 7, 7), darken(gold, .12), 1.5);
  drawRelief(p.pen(), plaque(5.5, 4.5, w - 11, h - 12, 6), colour, 2.5, 1.2);
  return p;
}

static Path tabBody(double w, double h, double inset) {
  double left = 3 + inset, right = w - 3 - inset, top = 4 + inset;
  // The path is run after tabBody has returned, so the lambda must capture its numbers by value.
  return [=](cairo_t* pen) {
    // The sides run 8 units past the bottom edge. The closing line therefore falls outside the
    // picture and the tab looks open below.
    cairo_move_to(pen, left, h + 8);
    cairo_line_to(pen, left, top + 12);
    cairo_curve_to(pen, left + 7, top + 11, left + 10, top + 7, left + 11, top);
    cairo_line_to(pen, right - 11, top);
    cairo_curve_to(pen, right - 10, top + 7, right - 7, top + 11, right, top + 12);
    cairo_line_to(pen, right, h + 8);
    cairo_close_path(pen);
  };
}

Picture tab(int w, int h, Slice middle, bool selected) {
  Picture p(w, h, middle);
  drawRelief(p.pen(), tabBody(w, h, 0), selected ? ivory : mix(walnut, clay, .45), 2.5);
  drawLine(p.pen(), tabBody(w, h, 4), selected ? fade(clay, .3) : fade(gold, .5), 1.2);
  // Covers the lower ends of the inner line, so that a selected tab has a plain ivory foot.
  if (selected) fillPath(p.pen(), box(5, h - 4, w - 10, 4, 0), ivory);
  return p;
}

Picture sideTab(int w, int h, Slice middle, bool selected) {
  Picture p(w, h, middle);
  drawHalo(p.pen(), box(5, 5, w - 10, h - 9, 8), fade(night, .4), 3);
  drawRelief(p.pen(), box(3, 3, w - 6, h - 7, 8), selected ? ivory : mix(walnut, clay, .45), 2);
  drawLine(p.pen(), box(7.5, 7.5, w - 15, h - 16, 5), selected ? gold : fade(gold, .45), selected ? 2 : 1.2);
  return p;
}

void drawMedalBody(cairo_t* pen, double x, double y, double r, Colour colour) {
  drawHalo(pen, disc(x, y + 2, r - 2), fade(night, .5), 4);
  drawRelief(pen, disc(x, y, r - 1), darken(gold, .05), 2);
  drawRelief(pen, disc(x, y, r * .88), colour, -2, 1.4);
  // A flattened, faint ellipse in the upper half acts as gloss.
  fillPath(pen, disc(x, y - r * .34, r * .66, r * .4), fade(ivory, .13));
}

Picture medal(const Name& sign, int size, Colour colour, double share) {
  Picture p(size, size);
  double middle = size / 2.;
  drawMedalBody(p.pen(), middle, middle - 1, middle - 2, colour);
  drawEmblem(p.pen(), sign, middle, middle - 1, size * share);
  return p;
}

Picture tickBox(bool on, bool round) {
  Picture p(34, 34);
  // Both shapes take a half width r around (17, 17), so the same radii serve round and square
  // boxes.
  auto body = [&](double r) { return round ? disc(17, 17, r) : box(17 - r, 17 - r, r * 2, r * 2, r * .4); };
  drawRelief(p.pen(), body(14), mix(walnut, clay, .5), 2);
  drawRelief(p.pen(), body(10), ivory, -2, 1.2);
  if (on && round) drawRelief(p.pen(), body(6), jade, 1.5, 1.5);
  if (on && !round) drawEmblem(p.pen(), Name("tick"), 18, 14, 26);
  return p;
}

Picture switchTrack(bool on) {
  Picture p(70, 32);
  // The corner radius is half the height, 13.5 of 27, which makes the ends fully round; the inner
  // track does the same with 10.5 of 21.
  drawRelief(p.pen(), box(2, 2, 66, 27, 13.5), mix(walnut, clay, .5), 2);
  drawRelief(p.pen(), box(5, 5, 60, 21, 10.5), on ? jade : mix(clay, stone, .4), -2, 1.2);
  return p;
}

Picture switchKnob() {
  Picture p(38, 38);
  drawHalo(p.pen(), disc(19, 20, 13), fade(night, .5), 3);
  drawRelief(p.pen(), disc(19, 18, 15), darken(gold, .05), 2);
  drawRelief(p.pen(), disc(19, 18, 11), ivory, 2, .8);
  return p;
}

Picture padRing(int size) {
  static constexpr const char* POINTER = "M55 -9 L64 0 L55 9 L58 0Z";
  Picture p(size, size);
  // The ring is laid out for 150 pixels and scaled as a whole: size 300 gives scale 2.
  double middle = size / 2., scale = size / 150.;
  drawAt(p.pen(), {middle, middle, scale, scale}, [&] {
    drawRelief(p.pen(), disc(0, 0, 70), fade(night, .5), 1.5, 0);
    drawLine(p.pen(), disc(0, 0, 70), fade(gold, .8), 2.5);
    drawLine(p.pen(), disc(0, 0, 44), fade(ivory, .25), 1.5);
    // One pointer, lying between the rings of radius 44 and 70, is turned in quarter steps.
    for (double turn : {0., 90., 180., 270.})
      drawAt(p.pen(), {0, 0, 1, 1, turn}, [&] { fillPath(p.pen(), outline(POINTER), fade(ivory, .85)); });
  });
  return p;
}

}  // namespace art
