/*
 * Paints keepsakes, petals, medals for the first three places and two wide scenes. The small
 * pictures place shapes from a 100-unit grid with drawAt, while the scenes derive positions from w
 * and h, so they adapt to the size asked for. Later calls paint over earlier ones.
 */
#include "pictures/bonds.h"

#include "pictures/emblems.h"
#include "pictures/world/scenery.h"

namespace art {

Picture keepsake(std::string_view emblemWord, Colour colour, int size) {
  Picture p(size, size);
  // With 6% margins, a 100-unit emblem fills the rest: at size 114 the scale is 1 and the emblem
  // spans about 7 to 107.
  double scale = size / 114.;
  drawAt(p.pen(), {size * .06, size * .06, scale, scale},
         [&] { drawParts(p.pen(), bestMatch(emblems(), Name(emblemWord))->parts, colour); });
  return p;
}

Picture blossomPetal(int number) {
  Picture p(28, 28);
  constexpr Colour PETAL_COLOURS[] = {vermilion, hex(0xF0A9B4), gold};
  // Integer division pairs the numbers: 1 and 2 give index 0, 3 and 4 give 1, 5 and 6 give 2. The
  // clamp keeps other numbers inside the array.
  Colour colour = PETAL_COLOURS[std::clamp((number - 1) / 2, 0, 2)];
  const char* petal = "* M50 96 Q4 60 22 14 Q38 2 50 18 Q62 2 78 14 Q96 60 50 96Z";
  const char* blossom = "* O50 24 20; * O75 42 20; * O66 72 20; * O34 72 20; * O25 42 20; g+ O50 50 11";
  drawAt(p.pen(), {1, 1, .26, .26}, [&] { drawParts(p.pen(), number % 2 ? petal : blossom, colour, 2); });
  return p;
}

Picture fireworkRay() {
  Picture p(90, 8);
  fillPath(p.pen(), outline("M0 4 L82 1 Q92 4 82 7Z"), hex(0xFFFFFF));
  return p;
}

Picture placeMedal(int place) {
  Picture p(48, 48);
  const char* numerals[] = {"i B44 26 12 48 2", "i B33 26 12 48 2; i B55 26 12 48 2",
                            "i B24 28 12 44 2; i B44 26 12 48 2; i B64 28 12 44 2"};
  constexpr Colour METALS[] = {gold, steel, clay};
  drawMedalBody(p.pen(), 24, 23, 22, METALS[place - 1]);
  drawAt(p.pen(), {4, 3, .4, .4}, [&] { drawParts(p.pen(), numerals[place - 1], ivory, 5); });
  return p;
}

Picture nightOfFireworks(int w, int h) {
  Picture p(w, h);
  fillGradient(p.pen(), box(0, 0, w, h, 0), {night, mix(night, violet, .5)});
  constexpr Colour COLOURS[] = {gold, vermilion, azure, leaf, violet};
  for (int burst = 0; burst < 5; ++burst)
    for (int ray = 0; ray < 14; ++ray) {
      // Odd bursts are smaller and hang lower, which breaks up the row. At h 100 the rays of an
      // even burst reach about 35 pixels.
      double size = h * (burst % 2 ? .0024 : .0034);
      drawAt(p.pen(), {w * (.1 + burst * .2), h * (burst % 2 ? .62 : .42), size, size, ray * 360. / 14},
             [&] { fillPath(p.pen(), outline("M24 0 L92 -4 Q102 0 92 4Z"), mix(COLOURS[burst], ivory, .35)); });
    }
  return p;
}

Picture peachGarden(const Name& name, int w, int h) {
  Picture p = scenery(name, w, h);
  auto tree = [&](double x, double y, double size, uint32_t seed) {
    drawAt(p.pen(), {w * x, h * y, size, size},
           [&] { drawTree({p.pen(), {0, 0}, CELL_SIZE, CELL_SIZE, seed, "", ""}, hex(0xF0A9B4), false, true); });
  };
  // The disc's centre lies on the bottom edge, so only its upper half shows, as a hill.
  fillGradient(p.pen(), disc(w / 2., h, w * .75, h * .2), {lighten(leaf, .3), darken(leaf, .2)});
  tree(.1, .88, .8, 2);
  tree(.9, .89, .85, 6);
  // The big tree comes last because it stands in front of the other two; its foot is just below
  // the bottom edge.
  tree(.5, 1.01, 2.65, 5);
  return withFrame(p);
}

}  // namespace art
