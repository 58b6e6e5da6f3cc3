/*
 * Draws landscapes and, from the same pieces, the logo and the world map. mountains paints sky,
 * sun, five ranges of hills and petals; scenery and meadow build on it, and sceneWith adds a
 * creature to a meadow. Painting goes from the farthest thing to the nearest, as later strokes
 * cover earlier ones. Places and shapes that look random come from stableRandom, with seeds taken
 * from a name's hash, a loop index or a fixed number.
 */
#include "pictures/world/scenery.h"

#include <array>
#include <cmath>

#include "pictures/emblems.h"
#include "pictures/pieces.h"
#include "pictures/world/creature.h"
#include "pictures/world/figure.h"

namespace art {

constexpr int MIN_SCREEN_WIDTH = 960;

// The outline of a line of hills, closed at the lower edge of the picture.
static Path ridge(double w, double h, double y, double height, unsigned seed) {
  return [=](cairo_t* pen) {
    double start = stableRandom(seed) * 20;
    cairo_move_to(pen, 0, h);
    // Runs on past w, so that the crest reaches the right edge even if w is no multiple of 8: with
    // w = 100 the last point is at 104.
    for (double x = 0; x <= w + 8; x += 8) {
      double t = x / w * 6 + start;
      // The three waves add up to at most .57, so the factor lies between -.07 and 1.07 and the
      // crest stays close to the band from y - height to y.
      cairo_line_to(pen, x, y - height * (.5 + .3 * std::sin(t) + .22 * std::sin(t * 2.3 + seed) + .05 * std::sin(t * 7)));
    }
    cairo_line_to(pen, w, h);
    cairo_close_path(pen);
  };
}

static void drawPetals(cairo_t* pen, double w, double h) {
  for (unsigned i = 0; i < 30; ++i) {
    double size = (2 + stableRandom(i + 9) * 4) * std::min(1., h / 400.);
    Place place{stableRandom(i + 3) * w, stableRandom(i + 77) * h, 1, 1, stableRandom(i) * 360};
    drawAt(pen, place, [&] { fillPath(pen, disc(0, 0, size, 2), fade(hex(0xF08A7A), .7)); });
  }
}

Picture petal(int number) {
  Picture p(14, 12);
  // The petal is flattened by .5 + number * .1 and then turned, so number 3 gives .8 of the height
  // at 210 degrees.
  drawAt(p.pen(), {7, 6, 1, .5 + number * .1, number * 70.}, [&] { fillPath(p.pen(), disc(0, 0, 5), fade(hex(0xF08A7A), .85)); });
  return p;
}

// Draws something small in the distance, at the scale `size`.
static void drawDistantThing(cairo_t* pen, double x, double y, double size, const std::function<void(const Site&)>& draw,
                             unsigned seed = 7) {
  // The pen is moved and scaled first, so draw can work at its usual size with the site at (0, 0).
  drawAt(pen, {x, y, size, size}, [&] { draw({pen, {0, 0}, 6 * CELL_SIZE, 4 * CELL_SIZE, seed, "", ""}); });
}

static void pine(const Site& site) { drawPine(site); }
static void blossom(const Site& site) { drawTree(site, hex(0xF0A9B4), false, false); }

// The foreground that frames a landscape: trees at both sides, high grass and a branch.
static void drawForeground(cairo_t* pen, double w, double h, unsigned seed) {
  double size = h / 330;
  fillGradient(pen,
               outline("M0 " + std::to_string(h * .9) + " Q" + std::to_string(w * .3) + " " + std::to_string(h * .86) + " " +
                       std::to_string(w * .55) + " " + std::to_string(h * .95) + " Q" + std::to_string(w * .8) + " " +
                       std::to_string(h * 1.02) + " " + std::to_string(w) + " " + std::to_string(h * .9) + " L" + std::to_string(w) + " " +
                       std::to_string(h) + " L0 " + std::to_string(h) + "Z"),
               {hex(0x7FA552), hex(0x55803F)});
  drawDistantThing(pen, w * .045, h * .97, size * 1.1, pine, seed + 1);
  drawDistantThing(pen, w * .115, h * 1.01, size * .8, blossom, seed + 2);
  drawDistantThing(pen, w * .965, h * .98, size * 1.15, blossom, seed + 3);
  drawDistantThing(pen, w * .885, h * 1.02, size * .75, pine, seed + 4);
  for (unsigned i = 0; i < static_cast<unsigned>(w / 14); ++i)
    drawTuft(pen, {stableRandom(seed + i) * w, h * (.955 + .05 * stableRandom(i + 31))}, hex(i % 3 ? 0x5C8A45 : 0x93B85A));
}

// If `furnished`, large pictures also get a temple in the mist, and trees in the foreground.
static Picture mountains(const Name& name, int w, int h, bool furnished) {
  Picture p(w, h);
  cairo_t* pen = p.pen();
  Colour air = mix(name.accent(), jade, .65);
  bool wide = w > h;
  bool large = furnished && wide && h >= 500;
  fillGradient(pen, box(0, 0, w, h, 0), {mix(air, hex(0xCFE8E4), .55), hex(0xFBE7C0), hex(0xF6C9A0)});
  Point sun{w * (wide ? .8 : .72), h * .24};
  drawGlow(pen, sun, h * .26, h * .26, fade(hex(0xFFE9B8), .8));
  fillPath(pen, disc(sun.x, sun.y, h * .07), hex(0xFFE3A6));
  for (unsigned i = 0; i < 5; ++i) {  // from the farthest hills to the nearest
    // From i = 0 to 4 the foot of the hills sinks from .56 h to the lower edge, their height
    // shrinks from .36 h to .16 h, and the share passed for the pale tone falls from .68 to .08.
    // Together this gives the depth.
    Colour far = mix(mix(air, hex(0xDDEBDD), .68 - i * .15), night, i * .05);
    Path hills = ridge(w, h, h * (.56 + i * .11), h * (.36 - i * .05), name.hash() % 97 + i * 7);
    fillGradient(pen, hills, {far, mix(far, hex(0xFBEBCB), .6), mix(far, ivory, .4)});
    if (large && i == 2) {  // a temple in the mist
      // Drawn within the loop, so that the two nearer ranges still pass in front of the temple.
      drawDistantThing(pen, w * .27, h * .66, h / 900., drawHouse);
      for (double x : {.2, .225, .335, .355}) drawDistantThing(pen, w * x, h * .67, h / 1100., pine, static_cast<unsigned>(x * 100));
      fillGradient(pen, box(0, h * .56, w, h * .16, 0), {fade(hex(0xFBEBCB), 0), fade(hex(0xFBEBCB), .7), fade(hex(0xFBEBCB), 0)});
    }
  }
  if (large) drawForeground(pen, w, h, name.hash() % 89);
  drawPetals(pen, w, h);
  return p;
}

Picture scenery(const Name& name, int w, int h) {
  bool fillsScreen = w >= MIN_SCREEN_WIDTH;  // otherwise it is a backdrop for texts inside a window
  Picture p = mountains(name, w, h, fillsScreen);
  return fillsScreen ? p : withFrame(p);
}

Picture inkHills(int w, int h) {
  Picture p(w, h);
  Colour wash = mix(clay, jade, .35);
  // The picture starts transparent and gets only faint washes, so whatever it is laid on shows
  // through. Where ranges overlap, their washes add up.
  for (unsigned i = 0; i < 3; ++i)
    fillGradient(p.pen(), ridge(w, h, h * (.66 + i * .16), h * (.62 - i * .14), 11 + i * 7), {fade(wash, .13 + i * .03), fade(wash, .02)});
  return p;
}

// top is in pixels, and the grass begins a little below it: 22 lower at the left edge, 28 at the
// right and about 8 in the middle.
Picture meadow(const Name& name, int w, int h, double top) {
  Picture p = mountains(name, w, h, false);
  Path grass = [=](cairo_t* pen) {
    cairo_move_to(pen, 0, top + 22);
    cairo_curve_to(pen, w * .3, top, w * .7, top + 4, w, top + 28);
    for (double x : {static_cast<double>(w), 0.}) cairo_line_to(pen, x, h);
    cairo_close_path(pen);
  };
  fillGradient(p.pen(), grass, {hex(0xA9C377), hex(0x7FA552), hex(0x55803F)});
  for (unsigned i = 0; i < static_cast<unsigned>(w / 9); ++i)
    drawTuft(p.pen(), {stableRandom(i * 3) * w, top + 26 + stableRandom(i + 5) * (h - top - 30)}, hex(i % 3 ? 0x5C8A45 : 0x93B85A));
  return p;
}

Picture sceneWith(const Name& name, int w, int h, std::string_view creatureName) {
  constexpr double SIZE = 2.1;
  Point foot{w / 2., h * .5 + 130};
  Picture p = meadow(name, w, h, foot.y - 48);
  castShadow(p.pen(), foot, SIZE);
  if (!creatureName.empty()) drawCreature(p.pen(), foot, pi / 7, creatureNamed(creatureName), {}, SIZE);
  return withFrame(p);
}

// Copies of a Picture share one surface, so the frame also appears in the picture that the caller
// passed in. The outer line is 1.5 wide and lies .75 inside, which makes it end exactly at the
// edge of the picture.
Picture withFrame(Picture picture) {
  double w = picture.width(), h = picture.height();
  drawLine(picture.pen(), box(.75, .75, w - 1.5, h - 1.5, 0), mix(walnut, clay, .6), 1.5);
  drawLine(picture.pen(), plaque(5, 5, w - 10, h - 10, 6), fade(ivory, .55), 1);
  return picture;
}

// The game's name between two wings, in front of a sword and a lotus.
Picture logo(int w, int h) {
  static constexpr const char* WING =
      "g M4 62 Q26 2 98 8 Q90 24 74 28 Q88 32 80 46 Q68 48 60 46 Q66 62 52 70 Q28 78 4 62Z; "
      "i M14 58 Q32 16 84 14 Q70 24 52 28 Q64 32 60 40 Q46 44 38 42 Q46 50 38 58 Q26 66 14 58Z";
  Picture p(w, h);
  cairo_t* pen = p.pen();
  double size = h / 100.;
  drawHalo(pen, disc(w / 2., h / 2., h * .36), fade(gold, .5), h * .12);
  // A negative side mirrors the wing, so one outline serves for both. The shift by (-50, -40) puts
  // the middle of the wing at the place given to drawAt, and the mirroring happens about that
  // point.
  for (double side : {-1., 1.})
    drawAt(pen, {w / 2. + side * h * .66, h * .5, side * size * .82, size * .82}, [&] {
      cairo_translate(pen, -50, -40);
      drawParts(pen, WING, gold, 6);
    });
  drawMedalBody(pen, w / 2., h / 2., h * .4, mix(walnut, vermilion, .3));
  drawEmblem(pen, Name("lotus"), w / 2., h * .6, h * .5);
  drawEmblem(pen, Name("sword_red"), w / 2., h * .44, h * .62);
  drawGameName(pen, w / 2., h * .72, h * .48);
  return p;
}

// A mountain on the world map, whose foot fades into mist.
static void drawPeak(cairo_t* pen, Point foot, double size, Colour colour, bool snow) {
  drawAt(pen, {foot.x, foot.y, size, size}, [&] {
    fillGradient(pen, outline("M-46 2 Q-28 -8 -20 -30 L-9 -44 L0 -62 L8 -47 L15 -38 Q26 -10 46 2Z"), {colour, colour, fade(colour, 0)});
    fillGradient(pen, outline("M0 -62 L8 -47 L15 -38 Q26 -10 46 2 L10 2 Q15 -14 5 -26 Q9 -44 0 -62Z"),
                 {fade(night, .34), fade(night, .2), fade(night, 0)});
    if (snow) fillPath(pen, outline("M0 -62 L8 -47 L15 -38 L8 -41 L3 -33 L-3 -40 L-9 -34 L-14 -38 L-9 -44Z"), hex(0xFBF8F0));
    drawLine(pen, outline("M-25 -18 L-20 -30 L-9 -44 L0 -62 L8 -47 L15 -38 L22 -22"), fade(ink, .55), 1.3);
  });
}

static void maple(const Site& site) { drawTree(site, hex(0xD98A4A), false, false); }

// The world from above, on parchment. A road connects the places, which the client names. Around most places stand the trees or houses for
// which they are known.
Picture worldMap() {
  constexpr double WIDTH = 780, HEIGHT = 440;
  // The road's outline below repeats the first nine of these points, so a stop that moves needs
  // its numbers changed there too.
  constexpr Point STOPS[] = {{130, 204}, {290, 122}, {392, 250}, {548, 140}, {664, 244},
                             {530, 348}, {332, 354}, {170, 344}, {676, 68},  {706, 357}};
  Picture p(780, 440);
  cairo_t* pen = p.pen();
  drawRelief(pen, box(2, 2, WIDTH - 4, HEIGHT - 4, 10), hex(0xE9D5A8), -2, 1.4);
  for (unsigned i = 0; i < 40; ++i)
    drawGlow(pen, {stableRandom(i) * WIDTH, stableRandom(i + 50) * HEIGHT}, 50 + 60 * stableRandom(i + 9), 24 + 30 * stableRandom(i + 5),
             fade(i % 3 ? leaf : gold, .16));
  Path river = outline("M262 -30 Q200 120 250 190 Q300 260 240 330 Q222 390 280 470"),
       lake = outline("M446 376 Q446 340 498 330 Q556 316 600 338 Q628 362 600 388 Q548 412 492 406 Q450 402 446 376Z");
  Path road = outline(
      "M130 204 Q210 110 290 122 Q350 160 392 250 Q470 150 548 140 Q640 170 664 244 Q620 350 530 348 "
      "Q430 390 332 354 Q250 380 170 344 M548 140 Q600 60 676 68");
  for (auto [x, y, size, snow] : {std::array{48., 300., .95, 1.},
                                  {84., 330., .7, 1.},
                                  {40., 372., 1.1, 1.},
                                  {82., 412., .9, 1.},
                                  {440., 66., .85, 0.},
                                  {486., 80., .65, 0.},
                                  {398., 82., .6, 0.}})
    drawPeak(pen, {x, y}, size, snow > 0 ? hex(0x8FA9B8) : hex(0x7E8C86), snow > 0);
  for (auto [x, y, size] : {std::array{404., 426., .7}, {434., 432., .5}}) drawPeak(pen, {x, y}, size, hex(0xB8664A), false);
  cairo_save(pen);  // cuts off the river at the frame
  // The river's outline starts at y = -30 and ends at 470, beyond the picture, and would otherwise
  // run over the frame.
  box(3, 3, WIDTH - 6, HEIGHT - 6, 9)(pen);
  cairo_clip(pen);
  // The lighter line lies on a wider dark one: 22 against 17 leaves a bank of 2.5 pixels on each
  // side. The road below works the same way with 13 and 8.
  drawLine(pen, river, fade(darken(azure, .2), .35), 22);
  drawLine(pen, river, fade(lighten(azure, .45), .9), 17);
  cairo_restore(pen);
  fillPath(pen, lake, lighten(azure, .45));
  drawLine(pen, lake, fade(darken(azure, .2), .35), 3);
  for (unsigned i = 0; i < 14; ++i) {
    double x = 462 + 130 * stableRandom(i + 2), y = 342 + 50 * stableRandom(i + 70);
    drawLine(pen, outline("M" + std::to_string(x) + " " + std::to_string(y) + " L" + std::to_string(x + 12) + " " + std::to_string(y)),
             fade(ivory, .6), 1.4);
  }
  drawLine(pen, road, fade(clay, .4), 13);
  drawLine(pen, road, hex(0xF6E7C4), 8);

  struct Grove {
    Point middle;
    void (*thing)(const Site&);
    double size;
    int maxCount = 12;
  };
  constexpr Grove GROVES[] = {{{130, 190}, drawHouse, .17, 6}, {{290, 130}, blossom, .15},   {{400, 230}, maple, .14},
                              {{560, 150}, pine, .16},         {{690, 230}, drawBamboo, .2}, {{170, 330}, pine, .14},
                              {{690, 90}, blossom, .14}};
  std::vector<std::pair<Point, const Grove*>> things;
  // Tells whether a tree or house may stand at a point. It reads things, so each accepted place
  // narrows the choice for the next.
  auto isFree = [&](Point at) {
    if (at.x < 24 || at.x > WIDTH - 24 || at.y < 34 || at.y > HEIGHT - 14) return false;
    for (Point stop : STOPS)  // keeps the sign and the name of each place free
      if (std::abs(at.x - stop.x) < 58 && at.y > stop.y - 36 && at.y < stop.y + 92) return false;
    // Larger things keep more distance: size .14 needs 21.4 pixels. Vertical distance counts 1.6
    // times, so rows may stand closer together than neighbours side by side.
    for (auto& [other, grove] : things)
      if (std::hypot(at.x - other.x, (at.y - other.y) * 1.6) < 110 * grove->size + 6) return false;
    // Uses the pen to measure only: road and river become one path, and cairo_in_stroke tells
    // whether the point is within 17 pixels of its middle line. The path must be cleared before
    // and after, or it would mix with other outlines.
    cairo_new_path(pen);
    road(pen);
    river(pen);
    cairo_set_line_width(pen, 34);
    bool crossed = cairo_in_stroke(pen, at.x, at.y - 3);
    cairo_new_path(pen);
    // Keeps an ellipse around the lake free, 104 pixels to each side and about 58 up and down.
    return !crossed && std::hypot(at.x - 524, (at.y - 364) * 1.8) > 104;
  };
  // Each grove ends after 60 tries even if maxCount is not reached, so a crowded one simply stays
  // smaller.
  for (const Grove& grove : GROVES)
    for (int i = 0, count = 0; i < 60 && count < grove.maxCount; ++i) {
      Point at{grove.middle.x + (stableRandom(i, static_cast<int>(grove.middle.x), 1) - .5) * 230,
               grove.middle.y + (stableRandom(i, static_cast<int>(grove.middle.y), 2) - .5) * 170};
      if (!isFree(at)) continue;
      things.emplace_back(at, &grove);
      ++count;
    }
  // Things lower on the map are nearer, so they must be drawn later to cover those behind.
  std::sort(things.begin(), things.end(), [](auto& a, auto& b) { return a.first.y < b.first.y; });
  for (auto& [at, grove] : things) drawDistantThing(pen, at.x, at.y, grove->size, grove->thing, static_cast<unsigned>(at.x));
  return p;
}

}  // namespace art
