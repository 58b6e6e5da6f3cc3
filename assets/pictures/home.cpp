/*
 * Composes the pictures of the home from scenery, trees, houses and emblems that are drawn
 * elsewhere. Numbers in a loop or in the picture's name seed the scattered details and choose
 * colours. Things are painted from back to front, so the order of the calls decides what covers
 * what.
 */
#include "pictures/home.h"

#include <cmath>

#include "pictures/emblems.h"
#include "pictures/pieces.h"
#include "pictures/world/scenery.h"

namespace art {

Picture homeGarden(int w, int h, bool withPaths) {
  Picture p(w, h);
  cairo_t* pen = p.pen();
  double horizon = h * (withPaths ? .3 : .17);
  // The landscape is 1.7 times as high as the horizon, so that no gap opens above the ground,
  // which then covers the rest: for h = 514 with paths the horizon is at 154 and the landscape 262
  // high. The temporary picture is gone before cairo_paint(), but cairo's source holds its own
  // reference to the surface.
  cairo_set_source_surface(pen, scenery(Name("garden"), w, static_cast<int>(horizon * 1.7)).surface(), 0, 0);
  cairo_paint(pen);
  fillGradient(pen, box(0, horizon, w, h - horizon, 0), {lighten(leaf, .4), leaf, darken(leaf, .12)});
  if (withPaths)
    for (auto* way : {"M444 230 Q470 380 430 520", "M130 290 Q444 330 770 280", "M150 450 Q444 340 730 450"}) {
      drawLine(pen, outline(way), fade(clay, .45), 30);
      drawLine(pen, outline(way), mix(ivory, clay, .22), 25);
    }
  for (uint32_t i = 0; i < 90; ++i) {
    Point foot{stableRandom(i * 7) * w, horizon + 20 + stableRandom(i * 13 + 1) * (h - horizon)};
    if (i % 3) drawTuft(pen, foot, darken(leaf, .2));
    else drawFlower(pen, foot, i % 2 ? 0xF7C6CB : 0xFFE9A8);
  }
  // Twelve trees from the left edge (i = 0) to the right one (i = 11), every third a pine.
  for (uint32_t i = 0; i < 12; ++i)
    drawAt(pen, {i * w / 11., horizon + 8 + 10 * stableRandom(i), .55, .55}, [&] {
      Site site{pen, {0, 0}, 40, 40, i, "", ""};
      if (i % 3) drawTree(site, i % 2 ? rose : leaf, false, false);
      else drawPine(site);
    });
  return p;
}

static void drawPond(cairo_t* pen, double x, double y, double rx) {
  drawRelief(pen, disc(x, y, rx, rx * .46), stone, 3);
  drawRelief(pen, disc(x, y - 2, rx * .86, rx * .36), lighten(azure, .25), -3, 1.5);
  drawLine(pen, disc(x, y, rx * .4, rx * .15), fade(ivory, .5), 1.5);
  for (double side : {-.5, .45}) drawLotus({pen, {x + side * rx, y + 10}, 40, 40, static_cast<uint32_t>(rx + side * 9), "", ""});
}

Picture homeBuilding(const Name& name) {
  bool large = name.has("hall tree lianyao wish");
  Picture p(name.has("hall wish") ? 300 : 180, large ? 200 : 130);
  cairo_t* pen = p.pen();
  double x = p.width() / 2., y = p.height() - 16;
  auto house = [&](double scale, double w, double h, double lift = 0) {
    drawAt(pen, {x, y - lift, scale, scale}, [&] { drawHouse({pen, {0, 0}, w, h, 1, "", ""}); });
  };
  if (name.has("hall")) house(.9, 250, 160);
  else if (name.has("tree")) {
    drawAt(pen, {x, y - 6, 1.02, 1.02}, [&] { drawTree({pen, {0, 0}, 40, 40, 5, "", ""}, mix(gold, leaf, .25), false, true); });
    // The lanterns at i = -1 and 1 hang 30 higher. The test is for nonzero, because -1 % 2 is -1
    // in C++.
    for (int i = -2; i <= 2; ++i) drawLantern(pen, {x + i * 22, y - 76 - (i % 2 ? 30 : 0)}, 5);
  } else if (name.has("lianyao")) {
    // The scale falls from .52 to .34, so the steps between storeys shrink too: the lifts are 0,
    // 40.5, 78 and 112.5.
    for (int storey = 0; storey < 4; ++storey) house(.52 - storey * .06, 170, 40, storey * 42 - storey * storey * 1.5);
  } else if (name.has("xuyuan wish")) drawPond(pen, x, p.height() * .58, x - 10);
  else if (name.has("farm")) {
    drawRelief(pen, outline("M30 50 L150 50 L176 116 L4 116Z"), clay, 2);
    // Three columns and two rows. The integer division i / 3 gives the row.
    for (int i = 0; i < 6; ++i) drawAt(pen, {48. + i % 3 * 42, 58. + i / 3 * 30, .6, .6}, [&] { drawCrop(pen, 0, nullptr); });
  } else {
    house(.72, 170, 80);
    drawEmblem(pen, Name(name.has("tiejiang") ? "hammer" : "gear"), x - 58, y - 14, 44);
  }
  return p;
}

Picture towerStorey(int w, int h) {
  constexpr double EAVES = 38, INSET = 18, PILLAR = 12;
  Picture p(w, h);
  cairo_t* pen = p.pen();
  fillGradient(pen, box(INSET, 0, w - 2 * INSET, h, 0), {darken(ivory, .35), ivory, darken(ivory, .08)});
  // The pillars reach 4 pixels beyond the top and the bottom, so that their shaded ends stay out
  // of sight.
  for (double x : {INSET, (w - PILLAR) / 2, w - INSET - PILLAR}) drawRelief(pen, box(x, -4, PILLAR, h + 8, 0), vermilion, 2);
  // The roof is drawn for a width of 440. Only its width is scaled, because EAVES is a fixed
  // height.
  drawAt(pen, {0, 0, w / 440., 1}, [&] {
    drawRelief(pen, outline("M30 2 L410 2 Q418 22 439 20 Q434 36 416 36 L24 36 Q6 36 1 20 Q22 22 30 2Z"), darken(azure, .45), 2);
  });
  for (double x = 36; x < w - 30; x += 16) fillPath(pen, box(x, 6, 2, EAVES - 12, 1), fade(night, .35));
  fillPath(pen, box(INSET, EAVES - 3, w - 2 * INSET, 4, 2), gold);
  return p;
}

Picture farmLand(int number) {
  constexpr Colour SOIL_COLOURS[] = {clay, hex(0xA5553A), hex(0x54463E)};
  bool tilled = number > 3;
  // Wild land 1, 2, 3 takes entries 0, 1, 2, and fields 4, 5, 6 take entries 1, 2, 0.
  Colour soil = SOIL_COLOURS[tilled ? (number - 3) % 3 : (number + 2) % 3];
  Picture p(190, 84);
  drawRelief(p.pen(), outline("M22 4 L168 4 L186 78 L4 78Z"), tilled ? soil : mix(soil, leaf, .55), 3);
  if (tilled) {
    // Each furrow starts 4 further left and is 8 wider than the one above, as the field widens
    // towards the viewer.
    for (int i = 0; i < 4; ++i) fillPath(p.pen(), box(26 - i * 4, 16 + i * 15, 138 + i * 8, 4, 2), darken(soil, .35));
  } else {
    for (uint32_t i = 0; i < 12; ++i)
      drawTuft(p.pen(), {28 + stableRandom(i * 3) * 134, 22 + stableRandom(i * 5 + 2) * 50}, darken(leaf, .25));
  }
  return p;
}

void drawCrop(cairo_t* pen, double t, const char* fruit) {
  constexpr auto SPROUT = "l- B47 50 6 50 3; l M50 70 Q14 70 12 34 Q48 34 50 70Z; l+ M50 58 Q86 58 88 22 Q52 22 50 58Z";
  // A full sine wave over t from 0 to 1, so that the animation repeats without a jump. The
  // sprout's field is shifted by (-50, -100), which puts its foot at the origin, and the plant
  // sways around it. The glow comes first and the fruit last, so that the fruit hangs in front of
  // the leaves.
  drawAt(pen, {0, 30, .62, .62, 4 * std::sin(t * 2 * pi)}, [&] {
    if (fruit) drawGlow(pen, {0, -72}, 46, 46, fade(brighten(gold), .8));
    drawAt(pen, {-50, -100}, [&] { drawParts(pen, SPROUT, leaf, 4); });
    if (fruit) drawEmblem(pen, Name(fruit), 0, -74, 62, 5);
  });
}

}  // namespace art
