/*
 * Paints the smaller things on a map, such as market stalls, jars and rocks, out of a few cairo
 * shapes at fixed distances from the foot of the site. As a rule the shadow comes first, then the
 * parts from back to front, because each fill covers what lies below. Parts of one colour are
 * often collected in the path and filled together. Most things look the same everywhere; the seed
 * varies the stall's cloth, the rock's size and the sword's lean and colour.
 */
#include <algorithm>
#include <cmath>

#include "pictures/world/scenery.h"

namespace art {

static void drawBlock(cairo_t* pen, double x, double y, double w, double h, Colour colour, double rim = 1) {
  cairo_rectangle(pen, x, y, w, h);
  fillShaded(pen, colour, rim);
}

void drawStall(const Site& site) {
  static constexpr Colour FRUIT_COLOURS[] = {vermilion, gold, leaf};
  // The stall grows with its cells but never gets narrower than 68: a width of 96 gives half = 44,
  // a width of 48 the minimum of 34.
  double x = site.foot.x, y = site.foot.y - 4, half = std::max(34., site.w / 2 - 4);
  double roof = half + 6;
  drawShadow(site, half + 8, 14);
  for (double side : {-1., 1.}) addStick(site.pen, {x + side * half, y}, {x + side * half, y - 62}, 2.4, 2.4);
  fillShaded(site.pen, walnut);
  drawBlock(site.pen, x - half, y - 26, half * 2, 24, hex(0xA8744A));
  for (int i = 0; i < 9; ++i) {
    // Nine fruits fill the counter from 8 inside one end to 8 inside the other. Every second one
    // lies 3 higher, because the remainder is taken before the multiplication.
    addOval(site.pen, {x - half + 8 + i * (half * 2 - 16) / 8, y - 28 - i % 2 * 3}, 5.4, 5);
    fillShaded(site.pen, FRUIT_COLOURS[i % 3], .7);
  }
  Colour cloth = site.seed % 2 ? jade : vermilion;
  for (int i = 0; i < 6; ++i) {
    // Six strips, each a third of roof wide, cover the awning from x - roof to x + roof. Their
    // upper corners are drawn in by .14 towards the middle, which makes the awning narrower at the
    // back.
    double left = x - roof + i * roof / 3;
    double right = left + roof / 3;
    addCurve(site.pen,
             {{mix(left, x, .14), y - 76}, {mix(right, x, .14), y - 76}, {right, y - 52}, {(left + right) / 2, y - 45}, {left, y - 52}});
    fillShaded(site.pen, i % 2 ? ivory : cloth, .8, .2);
  }
}

void drawLantern(cairo_t* pen, Point middle, double r) {
  // All measures are multiples of r, so a lantern can be drawn in any size. With r = 10 the glow
  // reaches 30 from the middle and the tassel ends 17 below it.
  drawGlow(pen, middle, r * 3, r * 3, fade(hex(0xFFC46B), .5));
  addOval(pen, middle, r, r * .88);
  fillShaded(pen, vermilion);
  for (double y : {-.85, .85})
    addStick(pen, {middle.x - r * .4, middle.y + y * r}, {middle.x + r * .4, middle.y + y * r}, r * .14, r * .14);
  addStick(pen, {middle.x, middle.y + r}, {middle.x, middle.y + r * 1.7}, r * .12, r * .16);
  // Colours the two caps and the tassel at once. The red body had to be filled before they were
  // added, or they would have become red as well.
  fillFlat(pen, gold);
}

void drawLanternPost(const Site& site) {
  double x = site.foot.x, y = site.foot.y - 6;
  drawShadow(site, 16, 7);
  addStick(site.pen, {x, y}, {x, y - 84}, 3, 2.4);
  addStick(site.pen, {x, y - 80}, {x + 16, y - 82}, 2, 2);
  fillShaded(site.pen, walnut);
  // Drawn after the post, so that the light falls on the wood.
  drawLantern(site.pen, {x + 15, y - 68}, 10);
}

void drawJars(const Site& site) {
  drawShadow(site, 24, 9);
  // The jar that stands higher on the picture, and so further back, comes first.
  for (Point from : {Point{-8, -9}, {9, -6}}) {
    double x = site.foot.x + from.x, y = site.foot.y + from.y;
    addCurve(site.pen, {{x - 6, y}, {x - 11, y - 14}, {x - 5, y - 24}, {x + 5, y - 24}, {x + 11, y - 14}, {x + 6, y}});
    fillShaded(site.pen, hex(0xA8603F));
    addStick(site.pen, {x - 5, y - 24}, {x + 5, y - 24}, 2, 2);
    fillShaded(site.pen, vermilion, .7);
  }
}

// A big jar with a burning wick.
void drawOilJar(const Site& site) {
  double x = site.foot.x, y = site.foot.y - 6;
  drawShadow(site, 26, 10);
  // Lies behind the jar and the flame, as both are painted afterwards.
  drawGlow(site.pen, {x, y - 46}, 34, 30, fade(hex(0xFF9A3C), .7));
  addCurve(site.pen, {{x - 11, y}, {x - 20, y - 18}, {x - 9, y - 36}, {x + 9, y - 36}, {x + 20, y - 18}, {x + 11, y}});
  fillShaded(site.pen, hex(0x8C3A2B));
  drawBlock(site.pen, x - 8, y - 24, 16, 14, gold);
  addStick(site.pen, {x - 9, y - 37}, {x + 9, y - 37}, 3, 3);
  fillShaded(site.pen, hex(0x4A3A36));
  // The large orange flame first, then the small yellow one inside it. Both stand at the same
  // height on the jar; their tips are at 64 and 53.2 above y.
  for (double size : {1., .55}) {
    addCurve(site.pen,
             {{x - 8 * size, y - 42}, {x - 5 * size, y - 50}, {x, y - 40 - 24 * size}, {x + 6 * size, y - 50}, {x + 8 * size, y - 42}});
    fillFlat(site.pen, size == 1 ? hex(0xF0662B) : hex(0xFFD36B));
  }
}

// A standing stone with a shining sign.
void drawSealedStone(const Site& site, Colour light) {
  double x = site.foot.x, y = site.foot.y - 6;
  drawShadow(site, 26, 10);
  Colour sign = lighten(light, .75);
  // Wider than the stone, which covers its middle, so that the rest shows as a halo.
  drawGlow(site.pen, {x, y - 32}, 42, 44, fade(light, .6));
  addCurve(site.pen, {{x - 19, y}, {x - 17, y - 46}, {x - 6, y - 60}, {x + 8, y - 58}, {x + 17, y - 44}, {x + 19, y}});
  fillShaded(site.pen, hex(0x6F6A7C));
  // Each ring is stroked by itself. The bar below starts just under the outer ring, whose lower
  // edge is at y - 23.
  for (double r : {11., 4.}) {
    addOval(site.pen, {x, y - 34}, r, r);
    strokePath(site.pen, sign, 3);
  }
  addStick(site.pen, {x, y - 21}, {x, y - 9}, 1.5, 1.5);
  fillFlat(site.pen, sign);
}

void drawChest(const Site& site) {
  double x = site.foot.x, y = site.foot.y - 6;
  drawShadow(site, 24, 9);
  drawBlock(site.pen, x - 17, y - 16, 34, 17, hex(0x8C5A34));
  addCurve(site.pen, {{x - 18, y - 15}, {x - 15, y - 26}, {x + 15, y - 26}, {x + 18, y - 15}});
  fillShaded(site.pen, hex(0xA56B3C));
  // The lock goes on last, because it spans the seam between the box and the lid.
  drawBlock(site.pen, x - 4, y - 19, 8, 9, gold);
}

// A beehive of straw, lying on its side, with three of its bees.
void drawFallenHive(const Site& site) {
  double x = site.foot.x, y = site.foot.y - 6;
  drawShadow(site, 26, 9);
  addCurve(site.pen, {{x - 13, y + 1}, {x - 14, y - 27}, {x + 8, y - 26}, {x + 21, y - 13}, {x + 8, y}});
  fillShaded(site.pen, hex(0xDDAF55));
  for (double ring : {-6., 2., 10.}) {
    // The hive tapers to the right: the rings at -6, 2 and 10 have half heights of 13.5, 12.9 and
    // 10.5. Without max the left ring would become taller than the hive's full end.
    double half = 13.5 - std::max(0., ring) * .3;
    addCurve(site.pen, {{x + ring, y - 13 - half}, {x + ring + 4, y - 13}, {x + ring, y - 13 + half}}, false);
    strokePath(site.pen, hex(0xA9762E), 1.8);
  }
  // The dark opening at the left end, painted over the straw.
  addOval(site.pen, {x - 14, y - 13}, 6, 14);
  fillShaded(site.pen, hex(0x5C3B22));
  for (Point bee : {Point{-25, -33}, {1, -41}, {21, -34}}) {
    // The wing comes before the body, which covers its lower part.
    addOval(site.pen, {x + bee.x - 1, y + bee.y - 3}, 2.4, 3);
    fillFlat(site.pen, fade(ivory, .85));
    addOval(site.pen, {x + bee.x, y + bee.y}, 4, 2.6);
    fillShaded(site.pen, gold, .8);
  }
}

void drawFence(const Site& site) {
  double x = site.foot.x, y = site.foot.y - 6;
  for (double post : {-14., 0., 14.}) addStick(site.pen, {x + post, y + 4}, {x + post, y - 20}, 2.6, 2.2);
  // The rails reach 7 beyond the outer posts, half the distance between two posts, so fences
  // placed 42 apart continue without a change of rhythm.
  for (double high : {-4., -14.}) addStick(site.pen, {x - 21, y + high}, {x + 21, y + high}, 1.9, 1.9);
  fillShaded(site.pen, hex(0xA9804F), .8);
}

void drawRock(const Site& site, Colour colour) {
  drawShadow(site, 28, 11);
  for (Point from : {Point{-9, -2}, {11, 0}, {1, 3}}) {
    double x = site.foot.x + from.x, y = site.foot.y + from.y;
    // Stones further from the middle are smaller: 14.65 for the front one and 11.85 for the left
    // one, plus up to 4. Adding 9 keeps the number at 0 or above before the cast, since converting
    // a negative double to an unsigned type is undefined. A stone placed further left needs a
    // larger addend.
    double r = 15 - std::abs(from.x) * .35 + stableRandom(site.seed + static_cast<uint32_t>(from.x + 9)) * 4;
    addCurve(site.pen, {{x - r, y}, {x - r * .7, y - r * 1.1}, {x + r * .3, y - r * 1.35}, {x + r, y - r * .4}, {x + r * .7, y + 3}});
    fillShaded(site.pen, colour, 1, .4);
  }
  addOval(site.pen, {site.foot.x - 6, site.foot.y - 15}, 8, 3);  // moss
  fillFlat(site.pen, fade(leaf, .8));
}

// A skull beside some ribs.
void drawBones(const Site& site) {
  double x = site.foot.x, y = site.foot.y - 8;
  Colour bone = hex(0xE6DFCC);
  drawShadow(site, 20, 7);
  for (int i = 0; i < 4; ++i)
    addCurve(site.pen, {{x + 1 + i * 6, y + 2}, {x + 5 + i * 6, y - 13 + i * 2}, {x + 10 + i * 6, y - 8 + i * 2}}, false);
  // A broad dark stroke under a narrower light one leaves an outline of .8 on either side. The
  // stroke uses up the path, so the ribs are added again for the second.
  strokePath(site.pen, dim(bone, .6), 4);
  for (int i = 0; i < 4; ++i)
    addCurve(site.pen, {{x + 1 + i * 6, y + 2}, {x + 5 + i * 6, y - 13 + i * 2}, {x + 10 + i * 6, y - 8 + i * 2}}, false);
  strokePath(site.pen, bone, 2.4);
  addOval(site.pen, {x - 10, y - 5}, 8.5, 8);
  addOval(site.pen, {x - 10, y + 1}, 5, 4.5);
  // Skull and jaw are filled together, so no edge shows between them.
  fillShaded(site.pen, bone);
  for (double side : {-3.4, 3.}) addOval(site.pen, {x - 10 + side, y - 4}, 2, 2.4);
  fillFlat(site.pen, hex(0x3A3036));
}

// An old sword, leaning, with its point in a small mound.
void drawBuriedSword(const Site& site) {
  double x = site.foot.x, y = site.foot.y - 8, lean = (stableRandom(site.seed) - .5) * 22;
  // Gives a point on the leaning sword: up is 0 at the ground and 1 at the end of the grip, 52
  // higher, and aside moves it sideways. With a lean of 10, at(.7, -9) is 2 left of x and 36.4
  // above y.
  auto at = [&](double up, double aside = 0) { return Point{x + lean * up + aside, y - 52 * up}; };
  drawShadow(site, 20, 7);
  addStick(site.pen, at(0), at(.7), 3, 3.6);
  fillShaded(site.pen, mix(hex(0xAEB9C4), hex(0x9A7B62), stableRandom(site.seed + 2)));
  addStick(site.pen, at(.7), at(1), 2.2, 2.2);
  fillShaded(site.pen, walnut);
  // The guard covers the joint between blade and grip at .7, and is filled together with the knob
  // at 1.03.
  addStick(site.pen, at(.7, -9), at(.7, 9), 2.4, 2.4);
  addOval(site.pen, at(1.03), 3.4, 3.2);
  fillShaded(site.pen, gold, .8);
  // The mound must come last, because it hides the lower end of the blade.
  addCurve(site.pen, {{x - 14, y + 3}, {x - 7, y - 5}, {x + 6, y - 5}, {x + 14, y + 3}});
  fillShaded(site.pen, hex(0x6A5C55), .8);
}

}  // namespace art
