/*
 * Draws treasure boxes, coloured by quality, and the glowing circle that serves as a background.
 * treasureBox() only puts drawTreasureBox() in the middle of a picture.
 */
#include "pictures/forge.h"

#include <algorithm>

#include "pictures/emblems.h"

namespace art {

void drawTreasureBox(cairo_t* pen, int quality) {
  // Qualities 2 to 5 take entries 0 to 3. The clamp gives anything lower jade and anything higher
  // vermilion.
  constexpr Colour BOX_COLOURS[] = {jade, violet, gold, vermilion};  // the colours that the names and icons of the boxes have
  drawAt(pen, {-60, -62, 1.2, 1.2}, [&] {
    drawParts(pen,
              "*- B8 42 84 48 6; * M8 48 Q8 14 32 14 L68 14 Q92 14 92 48Z; g B6 42 88 9 2; g B20 16 9 72 1; g B71 16 9 72 1; "
              "g B40 36 20 25 4; k O50 47 4.5",
              BOX_COLOURS[std::clamp(quality, 2, 5) - 2], 4);
  });
}

Picture treasureBox(int quality) {
  Picture p(128, 128);
  drawAt(p.pen(), {64, 64, 1, 1}, [&] { drawTreasureBox(p.pen(), quality); });
  return p;
}

Picture circleOfLight(Colour glow, int w, int h) {
  Picture p(w, h);
  cairo_t* pen = p.pen();
  double x = w / 2., y = h / 2.;
  double reach = std::min(x, y) * .78;
  fillGradient(pen, box(0, 0, w, h, 6), {night, mix(night, glow, .3)});
  // 29 faint discs shrink from 1.25 to .13 of the reach. They overlap, so the glow grows towards
  // the middle.
  for (double share = 1.25; share > .1; share -= .04) fillPath(pen, disc(x, y, reach * share), fade(glow, .022));
  drawLine(pen, disc(x, y, reach), fade(gold, .45), 2);
  drawLine(pen, disc(x, y, reach * .93), fade(gold, .25), 1);
  drawLine(pen, star(x, y, reach * .93, reach * .71, 8), fade(gold, .2), 1.5);
  return p;
}

}  // namespace art
