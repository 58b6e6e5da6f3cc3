/*
 * Paints landscapes in layers from back to front: sky, sun, hills, mist, trees and petals, with
 * the name choosing the tint and the shape of the hills. The static helpers draw single layers
 * onto a pen, and the public functions stack them into pictures. sceneWith builds on a finished
 * scenery, which may already have its rim from mounted. The logo and the parchment map follow the
 * same habit of covering earlier shapes with later ones, so the order of calls is what the viewer
 * sees.
 */
#include "pictures/world/scenery.h"

#include <cmath>

#include "pictures/emblems.h"
#include "pictures/pieces.h"
#include "pictures/world/creature.h"
#include "pictures/world/figure.h"

namespace art {

// A scenery narrower than this counts as a picture on a board and gets a rim: 959 does, 960 does
// not.
constexpr int NARROWEST_SCREEN = 960;

// A line of hills that ends at the lower edge of the picture.
static Path ridge(double w, double h, double y, double height, unsigned seed) {
  // Everything is captured by value, because the path is run after this function has returned. The
  // three waves add up to at most .57 around .5, so the crest stays between .07 * height below y
  // and 1.07 * height above it. The loop goes one step past the right edge so that the last slope
  // leaves no gap there.
  return [=](cairo_t* pen) {
    const double start = chance(seed) * 20;
    cairo_move_to(pen, 0, h);
    for (double x = 0; x <= w + 8; x += 8) {
      const double t = x / w * 6 + start;
      cairo_line_to(pen, x, y - height * (.5 + .3 * std::sin(t) + .22 * std::sin(t * 2.3 + seed) + .05 * std::sin(t * 7)));
    }
    cairo_line_to(pen, w, h);
    cairo_close_path(pen);
  };
}

static void petals(cairo_t* pen, double w, double h) {
  // Petals shrink on pictures lower than 400: at a height of 200 they have half their size.
  for (unsigned i = 0; i < 30; ++i) {
    const double size = (2 + chance(i + 9) * 4) * std::min(1., h / 400.);
    const Place place{chance(i + 3) * w, chance(i + 77) * h, 1, 1, chance(i) * 360};
    at(pen, place, [&] { fill(pen, disc(0, 0, size, 2), fade(hex(0xF08A7A), .7)); });
  }
}

Picture petal(int number) {
  Picture p(14, 12);
  at(p.pen(), {7, 6, 1, .5 + number * .1, number * 70.}, [&] { fill(p.pen(), disc(0, 0, 5), fade(hex(0xF08A7A), .85)); });
  return p;
}

// Small things far away: `size` is their scale, mist lies over them.
static void place(cairo_t* pen, double x, double y, double size, const std::function<void(const Site&)>& draw, unsigned seed = 7) {
  // The pen is already moved and scaled, so the site itself lies at the origin.
  at(pen, {x, y, size, size}, [&] { draw({pen, {0, 0}, 6 * cellSize, 4 * cellSize, seed, "", ""}); });
}

static void pine(const Site& site) { drawPine(site); }
static void blossom(const Site& site) { drawTree(site, hex(0xF0A9B4), false, false); }

// What frames the picture: trees at both sides, high grass, a branch that reaches in.
static void foreground(cairo_t* pen, double w, double h, unsigned seed) {
  const double size = h / 330;
  gradient(pen,
           outline("M0 " + std::to_string(h * .9) + " Q" + std::to_string(w * .3) + " " + std::to_string(h * .86) + " " +
                   std::to_string(w * .55) + " " + std::to_string(h * .95) + " Q" + std::to_string(w * .8) + " " +
                   std::to_string(h * 1.02) + " " + std::to_string(w) + " " + std::to_string(h * .9) + " L" + std::to_string(w) + " " +
                   std::to_string(h) + " L0 " + std::to_string(h) + "Z"),
           {hex(0x7FA552), hex(0x55803F)});
  place(pen, w * .045, h * .97, size * 1.1, pine, seed + 1);
  place(pen, w * .115, h * 1.01, size * .8, blossom, seed + 2);
  place(pen, w * .965, h * .98, size * 1.15, blossom, seed + 3);
  place(pen, w * .885, h * 1.02, size * .75, pine, seed + 4);
  // One tuft for 14 units of width, so 1400 gives 100; two in three take the darker green.
  for (unsigned i = 0; i < unsigned(w / 14); ++i)
    drawTuft(pen, {chance(seed + i) * w, h * (.955 + .05 * chance(i + 31))}, hex(i % 3 ? 0x5C8A45 : 0x93B85A));
}

Picture scenery(const Name& name, int w, int h) {
  Picture p(w, h);
  cairo_t* pen = p.pen();
  const Colour air = mix(name.accent(), jade, .65);
  // Only a wide picture at least 500 high has room for the temple and the foreground.
  const bool wide = w > h, large = wide && h >= 500;
  gradient(pen, box(0, 0, w, h, 0), {mix(air, hex(0xCFE8E4), .55), hex(0xFBE7C0), hex(0xF6C9A0)});
  const Point sun{w * (wide ? .8 : .72), h * .24};
  glow(pen, sun, h * .26, h * .26, fade(hex(0xFFE9B8), .8));
  fill(pen, disc(sun.x, sun.y, h * .07), hex(0xFFE3A6));
  // The base line sinks from .56 to 1.0 of the height while the hills shrink from .36 to .16 of
  // it, so nearer lines leave the farther crests visible.
  for (unsigned i = 0; i < 5; ++i) {  // from the farthest hills to the nearest
    const Colour far = mix(mix(air, hex(0xDDEBDD), .68 - i * .15), night, i * .05);
    const Path hills = ridge(w, h, h * (.56 + i * .11), h * (.36 - i * .05), name.hash() % 97 + i * 7);
    gradient(pen, hills, {far, mix(far, hex(0xFBEBCB), .6), mix(far, ivory, .4)});
    // It comes after the third line of hills, so the last two can still cover it. The mist has
    // clear colours at both ends, which keeps the band from showing an edge.
    if (large && i == 2) {  // a temple in the mist
      place(pen, w * .27, h * .66, h / 900., drawHouse);
      for (const double x : {.2, .225, .335, .355}) place(pen, w * x, h * .67, h / 1100., pine, unsigned(x * 100));
      gradient(pen, box(0, h * .56, w, h * .16, 0), {fade(hex(0xFBEBCB), 0), fade(hex(0xFBEBCB), .7), fade(hex(0xFBEBCB), 0)});
    }
  }
  if (large) foreground(pen, w, h, name.hash() % 89);
  petals(pen, w, h);
  return w < NARROWEST_SCREEN ? mounted(p) : p;
}

Picture inkHills(int w, int h) {
  Picture p(w, h);
  const Colour wash = mix(clay, jade, .35);
  // The washes grow from .13 to .19 in strength towards the front and fade almost to nothing.
  for (unsigned i = 0; i < 3; ++i)
    gradient(p.pen(), ridge(w, h, h * (.66 + i * .16), h * (.62 - i * .14), 11 + i * 7), {fade(wash, .13 + i * .03), fade(wash, .02)});
  return p;
}

Picture sceneWith(const Name& name, int w, int h, std::string_view creatureName) {
  Picture p = scenery(name, w, h);
  const Creature who = creature(creatureName);
  // The distance of 130 does not scale with the picture: at a height of 600 the feet are at 430,
  // and below 260 they would leave the picture.
  const Point foot{w / 2., h * .5 + 130};
  constexpr double SIZE = 2.1;
  castShadow(p.pen(), foot, SIZE);
  drawCreature(p.pen(), foot, pi / 7, who, {}, SIZE);
  return p;
}

Picture mounted(Picture picture) {
  const double w = picture.width(), h = picture.height();
  // Half the line's width as inset keeps the whole stroke inside the picture.
  line(picture.pen(), box(.75, .75, w - 1.5, h - 1.5, 0), mix(walnut, clay, .6), 1.5);
  line(picture.pen(), plaque(5, 5, w - 10, h - 10, 6), fade(ivory, .55), 1);
  return picture;
}

Picture logo(int w, int h) {  // the name before a sword and a lotus, between wings
  static constexpr const char* wing =
      "g M4 62 Q26 2 98 8 Q90 24 74 28 Q88 32 80 46 Q68 48 60 46 Q66 62 52 70 Q28 78 4 62Z; "
      "i M14 58 Q32 16 84 14 Q70 24 52 28 Q64 32 60 40 Q46 44 38 42 Q46 50 38 58 Q26 66 14 58Z";
  Picture p(w, h);
  cairo_t* pen = p.pen();
  const double size = h / 100.;
  halo(pen, disc(w / 2., h / 2., h * .36), fade(gold, .5), h * .12);
  // A negative width mirrors the left wing. The tips reach about 1.05 * h from the middle, so w
  // has to be some 2.1 times h to hold them.
  for (const double side : {-1., 1.})
    at(pen, {w / 2. + side * h * .66, h * .5, side * size * .82, size * .82}, [&] {
      // Moves the middle of the outline to the origin, so that mirroring happens around it and
      // both wings sit evenly.
      cairo_translate(pen, -50, -40);
      paint(pen, wing, gold, 6);
    });
  lacquer(pen, w / 2., h / 2., h * .4, mix(walnut, vermilion, .3));
  emblem(pen, Name("lotus"), w / 2., h * .6, h * .5);
  emblem(pen, Name("sword_red"), w / 2., h * .44, h * .62);
  gameName(pen, w / 2., h * .72, h * .48);
  return p;
}

// The land from above, on parchment: a road leads past nine places, which the screen names.
Picture worldMap() {
  constexpr double w = 780, h = 440;
  Picture p(780, 440);
  cairo_t* pen = p.pen();
  relief(pen, box(2, 2, w - 4, h - 4, 10), hex(0xE9D5A8), -2, 1.4);
  for (unsigned i = 0; i < 40; ++i)
    glow(pen, {chance(i) * w, chance(i + 50) * h}, 50 + 60 * chance(i + 9), 24 + 30 * chance(i + 5), fade(i % 3 ? leaf : gold, .16));
  const Path river = outline("M250 8 Q200 120 250 190 Q300 260 240 330 Q222 390 258 432");
  // The wider, darker stroke goes first; 22 under 17 leaves a bank of 2.5 on both sides. The road
  // below is made the same way.
  line(pen, river, fade(dark(azure, .2), .35), 22);
  line(pen, river, fade(light(azure, .45), .9), 17);
  // The second M starts at 548 140, a point of the main road, so the side road joins it without a
  // gap.
  const Path road = outline(
      "M130 204 Q210 110 290 122 Q350 160 392 250 Q470 150 548 140 Q640 170 664 244 Q620 350 530 348 "
      "Q430 390 332 354 Q250 380 170 344 M548 140 Q600 60 676 68");
  line(pen, road, fade(clay, .4), 13);
  line(pen, road, hex(0xF6E7C4), 8);
  for (unsigned i = 0; i < 6; ++i) place(pen, 60 + i * 132 + 30 * chance(i), 60 + 18 * chance(i + 4), .16, pine, i);
  for (unsigned i = 0; i < 6; ++i) place(pen, 410 + 26 * i, 196 + 14 * chance(i + 8), .13, i % 2 ? blossom : pine, i + 20);
  for (unsigned i = 0; i < 5; ++i) place(pen, 440 + i * 26, 414 + 10 * chance(i + 3), .13, blossom, i + 40);
  place(pen, 66, 196, .2, drawHouse);
  for (unsigned i = 0; i < 5; ++i)  // hills in the east
    at(pen, {716 - i % 2 * 44., 190 + i * 42., 1, 1}, [&] {
      relief(pen, outline("M-38 0 Q-16 -14 -6 -38 Q2 -50 10 -36 Q20 -12 38 0Z"), mix(hex(0x9DB07A), hex(0xE9D5A8), .1 * i), 2.5, .8);
    });
  return p;
}

}  // namespace art
