/*
 * Paints trees, flowers and other plants with cairo, building each from simple shapes placed
 * around the foot of the site. A function adds shapes to the current path and then fills or
 * strokes them, so shapes added before one fill share a colour, and later fills cover earlier
 * ones. Shadows therefore come first and details last. Variation comes from stableRandom with
 * numbers derived from the seed, which keeps a plant the same each time it is drawn. Trees and
 * bushes share drawLeaves.
 */
#include <cmath>

#include "pictures/world/scenery.h"

namespace art {

// The leaves of a tree: overlapping clumps that form one shape, then dabs of paint, light above and dark below.
static void drawLeaves(const Site& site, Point middle, double rx, double ry, Colour colour) {
  // Nine clumps in a ring, 40 degrees apart, each turned further by up to one radian. Their
  // centres lie at .52 to .68 of the radius, so with their own .46 the crown can reach 1.14 times
  // rx and ry.
  for (uint32_t i = 0; i < 9; ++i) {
    double a = i * 2 * pi / 9 + stableRandom(site.seed + i);
    double out = .52 + .16 * stableRandom(site.seed * 3 + i);
    addOval(site.pen, {middle.x + std::cos(a) * rx * out, middle.y + std::sin(a) * ry * out}, rx * .46, ry * .46);
  }
  // Closes the gaps that the uneven ring may leave in the middle. In drawTree it also hides the
  // upper end of the trunk.
  addOval(site.pen, middle, rx * .7, ry * .7);
  fillShaded(site.pen, colour, 1.1, .38);
  for (uint32_t i = 0; i < 150; ++i) {
    double a = stableRandom(site.seed + i * 7) * 2 * pi;
    // The square root spreads the dabs evenly over the area; without it they would crowd in the
    // centre. A random .25 gives .5 * .92 = .46 of the radius.
    double out = std::sqrt(stableRandom(site.seed + i * 13)) * .92;
    // Positive towards the top and, half as strongly, the left, since y grows downwards. A dab
    // straight above the middle at .8 gets .8, one below it -.8, and the random part shifts this
    // by up to .4, so that light and dark mingle.
    double lit = -(std::cos(a) * .5 + std::sin(a)) * out + (stableRandom(site.seed + i * 17) - .5) * .8;
    addOval(site.pen, {middle.x + std::cos(a) * rx * out, middle.y + std::sin(a) * ry * out}, rx * .085, ry * .055);
    fillFlat(site.pen, fade(lit > 0 ? lighten(colour, .35 + lit * .3) : dim(colour, .3 - lit * .25), .5));
  }
}

static void drawHangingTwigs(const Site& site, Point top, Colour colour) {
  for (int i = -6; i <= 6; ++i) {
    double x = top.x + i * 9, sway = 5 * std::sin(i + site.seed % 7);
    // The middle twig hangs lowest: 62 at i = 0 against 47 at either end, plus up to 22. The cast
    // lets a negative i wrap to a large but valid seed.
    double low = top.y + 62 - std::abs(i) * 2.5 + stableRandom(site.seed + static_cast<uint32_t>(i)) * 22;
    // The upper end is drawn in by a tenth, so the twigs spread outwards: the last one starts at
    // 48.6 from the middle and hangs at 54.
    addCurve(site.pen, {{x * .9 + top.x * .1, top.y + 4}, {x, top.y + 30}, {x + sway, low}}, false);
    // For a negative odd i the remainder is -1, which also counts as true, so the shades alternate
    // on both sides.
    strokePath(site.pen, i % 2 ? colour : dim(colour, .18), 4);
  }
}

static void drawFallenPetals(const Site& site) {
  for (uint32_t i = 0; i < 16; ++i) {
    // Reaches from 55 on the left to 70 on the right, and from 14 above the foot to 20 below it.
    Point at{site.foot.x - 55 + stableRandom(site.seed + i * 3) * 125, site.foot.y - 14 + stableRandom(site.seed + i * 5) * 34};
    addOval(site.pen, at, 2.6, 1.7);
    fillFlat(site.pen, hex(0xF7C6CB));
  }
}

void drawTree(const Site& site, Colour colour, bool hangs, bool sheds) {
  // The crown's middle is 95 to 120 above the foot. The trunk ends 18 below it, inside the leaves,
  // so the leaves must be drawn after the trunk.
  Point foot = site.foot, top{foot.x, foot.y - 95 - stableRandom(site.seed) * 25};
  double size = .88 + .24 * stableRandom(site.seed + 3);
  drawShadow(site, 62, 24);
  addCurve(site.pen, {{foot.x - 12, foot.y + 3},
                      {foot.x - 6, foot.y - 22},
                      {top.x - 9, top.y + 18},
                      {top.x + 9, top.y + 18},
                      {foot.x + 6, foot.y - 22},
                      {foot.x + 13, foot.y + 3},
                      foot});
  fillShaded(site.pen, hex(0x7A5638));
  drawLeaves(site, top, 58 * size, 48 * size, colour);
  if (hangs) drawHangingTwigs(site, top, colour);
  if (sheds) drawFallenPetals(site);
}

void drawPine(const Site& site) {
  double tall = .85 + .3 * stableRandom(site.seed + 2);
  drawShadow(site, 48, 20);
  addStick(site.pen, site.foot, {site.foot.x, site.foot.y - 40}, 7, 5);
  fillShaded(site.pen, hex(0x6F4C35));
  for (int i = 0; i < 4; ++i) {
    // Tiers go from the widest at the bottom to the narrowest at the top. Each is 52 high but the
    // next starts only 25 to 33 above it, so it covers the tip below.
    double w = 46 - i * 9, y = site.foot.y - 22 - i * 29 * tall;
    std::vector<Point> edge{{site.foot.x, y - 52}};
    // Runs along the lower edge from right (k = 0) to left (k = 8). Odd points are raised into
    // notches, and the term with k - 4 lifts the outer ends by 6.4, so the tier sags in the
    // middle.
    for (int k = 0; k <= 8; ++k) edge.push_back({site.foot.x + w * (1 - k / 4.), y + (k % 2 ? -6. : 3.) - std::abs(k - 4) * 1.6});
    addPolygon(site.pen, edge);
    fillShaded(site.pen, mix(hex(0x3F7A5C), hex(0x6FA069), i / 4.), 1, .36);
  }
}

void drawBamboo(const Site& site) {
  drawShadow(site, 34, 13);
  for (uint32_t i = 0; i < 6; ++i) {
    double x = site.foot.x - 17 + i * 7, y = site.foot.y - stableRandom(site.seed + i * 9) * 14;
    double lean = (stableRandom(site.seed + i) - .5) * 22;
    double tall = 95 + stableRandom(site.seed * 5 + i) * 55;
    addStick(site.pen, {x, y}, {x + lean, y - tall}, 2.8, 1.8);
    fillShaded(site.pen, mix(hex(0x7FA84E), hex(0xA9BF62), stableRandom(site.seed + i * 3)), .7);
    for (int k = 0; k < 9; ++k) {
      double up = .4 + k * .07;
      // The leaf starts on the line from the stalk's foot to its top, so it follows the lean.
      // Leaves alternate between the sides, from .4 to .96 of the height.
      Point from{x + lean * up, y - tall * up}, tip{from.x + (k % 2 ? 15 : -15), from.y + 7};
      double middle = mix(from.x, tip.x, .5);
      addCurve(site.pen, {from, {middle, from.y - 1}, tip, {middle, from.y + 5}});
      fillFlat(site.pen, k % 3 ? hex(0x6C9C48) : hex(0x8DB458));
    }
  }
}

void drawBush(const Site& site) {
  drawShadow(site, 26, 10);
  drawLeaves(site, {site.foot.x, site.foot.y - 18}, 24, 17, hex(0x7DA84C));
}

void drawFlower(cairo_t* pen, Point foot, uint32_t colour) {
  static constexpr Colour PETAL_COLOURS[] = {hex(0xFBF3E0), hex(0xF2C14E), hex(0xE58C8A), hex(0xB79AD6)};
  addStick(pen, foot, {foot.x, foot.y - 6}, .8, .8);
  fillFlat(pen, hex(0x5C8A45));
  // 1.257 is about a fifth of a full turn in radians.
  for (int i = 0; i < 5; ++i) addOval(pen, {foot.x + std::cos(i * 1.257) * 2.3, foot.y - 7 + std::sin(i * 1.257) * 1.8}, 1.8, 1.5);
  // Any number is allowed as the colour, because the remainder wraps it: 6 gives the third colour.
  fillFlat(pen, PETAL_COLOURS[colour % 4]);
  addOval(pen, {foot.x, foot.y - 7}, 1.1, 1);
  fillFlat(pen, gold);
}

void drawFlowers(const Site& site) {
  for (uint32_t i = 0; i < 7; ++i)
    drawFlower(site.pen, {site.foot.x - 18 + stableRandom(site.seed + i) * 36, site.foot.y - 32 + stableRandom(site.seed + i * 5) * 30},
               site.seed + i / 3);
}

void drawTuft(cairo_t* pen, Point foot, Colour colour) {
  for (double lean : {-4., -1.2, 1.5, 4.2}) {
    // The more a blade leans, the lower its tip: 5 above the foot for -4, but 7.8 for -1.2.
    addCurve(pen, {foot, {foot.x + lean * .3, foot.y - 5}, {foot.x + lean, foot.y - 9 + std::abs(lean)}}, false);
    strokePath(pen, colour, 1.3);
  }
}

void drawHerb(const Site& site) {
  double x = site.foot.x, y = site.foot.y - 6;
  drawShadow(site, 16, 7);
  // Seven leaves, from -1.2 to 1.2. The limit of 1.3 leaves room for rounding errors in the sum,
  // which could otherwise drop the last leaf.
  for (double a = -1.2; a < 1.3; a += .4) {
    Point tip{x + std::sin(a) * 17, y - 3 - std::cos(a) * 20}, middle{mix(x, tip.x, .6), mix(y, tip.y, .6)};
    addCurve(site.pen, {{x, y}, {middle.x - 4, middle.y}, tip, {middle.x + 4, middle.y}});
    fillShaded(site.pen, jade, .7);
  }
  addOval(site.pen, {x, y - 20}, 4, 4);
  fillShaded(site.pen, vermilion);
  drawGlow(site.pen, {x, y - 16}, 24, 22, fade(gold, .35));  // a glow shows that the herb can be gathered
}

void drawLotus(const Site& site) {
  for (uint32_t i = 0; i < 3; ++i) {
    Point pad{site.foot.x - 12 + i * 13, site.foot.y - 22 + stableRandom(site.seed + i) * 20};
    addOval(site.pen, pad, 11, 6);
    fillShaded(site.pen, hex(0x5E9C5B), .7);
    // Among three consecutive numbers one is divisible by 3, so one of the pads bears a flower.
    // Seed 7 gives 7, 8 and 9: the last pad.
    if ((site.seed + i) % 3) continue;
    for (double a : {-.9, .9, -.4, .4, 0.}) {
      addStick(site.pen, pad, {pad.x + std::sin(a) * 8, pad.y - std::cos(a) * 10}, 1.4, 2.6);
      fillShaded(site.pen, hex(0xF2A9B6), .5);
    }
  }
}

void drawGlowingBlossom(const Site& site, Colour petals, Colour light) {
  double x = site.foot.x, y = site.foot.y - 8;
  drawShadow(site, 16, 7);
  drawGlow(site.pen, {x, y - 10}, 32, 28, fade(light, .6));
  for (double side : {-1., 1.}) {
    addCurve(site.pen, {{x, y}, {x + side * 9, y - 8}, {x + side * 20, y - 5}, {x + side * 10, y + 2}});
    fillShaded(site.pen, jade, .7);
  }
  // From the outer petals to the upright one, which is filled last and lies on top. The outermost
  // take .27 of the light's colour, the middle one none.
  for (double lean : {-1.35, 1.35, -.9, .9, -.45, .45, 0.}) {
    Point tip{x + std::sin(lean) * 17, y - 2 - std::cos(lean) * 21}, middle{mix(x, tip.x, .6), mix(y, tip.y, .6)};
    addCurve(site.pen, {{x, y}, {middle.x - 4.5, middle.y}, tip, {middle.x + 4.5, middle.y}});
    fillShaded(site.pen, mix(petals, light, std::abs(lean) * .2), .7, .2);
  }
}

void drawDeadTree(const Site& site) {
  double x = site.foot.x, y = site.foot.y, tall = 78 + stableRandom(site.seed) * 34, lean = (stableRandom(site.seed + 4) - .5) * 30;
  drawShadow(site, 34, 12);
  for (int i = 0; i < 5; ++i) {
    double up = .42 + i * .13, side = i % 2 ? 1 : -1,
           length = (34 - i * 4) * (.8 + .4 * stableRandom(site.seed + static_cast<uint32_t>(i)));
    Point from{x + lean * up, y - tall * up}, knee{from.x + side * length * .6, from.y - length * .35};
    // The branch has the same thickness on both sides of the knee, so no step shows. Nothing is
    // filled until the trunk has been added, which makes tree and branches one shape.
    addStick(site.pen, from, knee, 3.6 - i * .4, 2.2 - i * .2);
    addStick(site.pen, knee, {knee.x + side * length * .25, knee.y - length * .7}, 2.2 - i * .2, .7);
  }
  addStick(site.pen, {x, y}, {x + lean * .5, y - tall * .5}, 8, 5);
  addStick(site.pen, {x + lean * .5, y - tall * .5}, {x + lean, y - tall}, 5, 1);
  fillShaded(site.pen, hex(0x5E463F), .9, .35);
}

}  // namespace art
