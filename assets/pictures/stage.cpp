// The place where the heroes stand while the player chooses one: a hill in front of mountains, with the same ground as the maps.
#include "pictures/pieces.h"
#include "pictures/world/figure.h"
#include "pictures/world/land.h"
#include "pictures/world/scenery.h"

namespace art {

namespace {

void addHill(cairo_t* pen, double w, double h) {
  cairo_move_to(pen, 0, h * .74);
  cairo_curve_to(pen, w * .25, h * .64, w * .42, h * .68, w * .55, h * .67);
  cairo_curve_to(pen, w * .75, h * .65, w * .9, h * .7, w, h * .73);
  cairo_line_to(pen, w, h);
  cairo_line_to(pen, 0, h);
  cairo_close_path(pen);
}

// Paints the map's ground only inside the hill: a separate picture of it is laid under a clip of
// the hill's outline.
void drawHillGround(cairo_t* pen, const std::vector<std::string>& map, double scale, int w, int h) {
  // Nothing of the hill lies above .64 h, the highest control point in addHill, so the ground
  // begins there; with h = 500 that is y = 320.
  int top = h * 16 / 25;
  Picture ground = drawLand(Land(map, {}), 0, 0, w, h - top, scale);
  addHill(pen, w, h);
  // The inner half of this line is covered by the ground afterwards, which leaves a thin rim along
  // the crest.
  strokePath(pen, hex(0x5C8A45), 5);
  cairo_save(pen);
  addHill(pen, w, h);
  cairo_clip(pen);
  cairo_set_source_surface(pen, ground.surface(), 0, top);
  cairo_paint(pen);
  fillGradient(pen, box(0, top, w, h * .1, 0), {fade(ivory, .55), fade(ivory, 0)});  // mist on the far side of the hill
  cairo_restore(pen);
}

void drawStageTree(cairo_t* pen, double x, double y, double size, bool blossoms, uint32_t seed) {
  drawAt(pen, {x, y, size, size}, [&] {
    Site site{pen, {0, 0}, CELL_SIZE, CELL_SIZE, seed, "", ""};
    if (blossoms) drawTree(site, hex(0xF0A9B4), false, true);
    else drawPine(site);
  });
}

// Draws all six heroes, the nearer ones larger.
void drawHeroes(cairo_t* pen, int w, int h) {
  struct Place {
    int career;
    double x, y, size;
  };
  // The list goes from the back row to the front, y = .8, .88 and .97, so that nearer heroes cover
  // those behind.
  for (auto [number, x, y, size] : {Place{6, .125, .8, 1.45},
                                    {3, .875, .8, 1.45},
                                    {2, .2, .88, 1.65},
                                    {5, .8, .88, 1.65},
                                    {1, .278, .97, 1.85},
                                    {4, .722, .97, 1.85}}) {
    // The right half is mirrored with a scale of -1, so the heroes of each pair, such as those at
    // x = .2 and .8, are turned opposite ways.
    double side = x < .5 ? 1 : -1;
    castShadow(pen, {w * x, h * y}, size);
    drawAt(pen, {w * x, h * y, side, 1}, [&] { drawPerson(pen, {0, 0}, pi / 6, {.look = heroLook(number)}, size); });
  }
}

}  // namespace

Picture stage(const Name& name, int w, int h) {
  // scenery has to come first, as the hill covers its lower part and the trees and heroes stand on
  // the hill.
  Picture p = scenery(name, w, h);
  bool login = name.has("loginbg");
  if (login)
    drawHillGround(
        p.pen(),
        {"......,...===.....,...", ",...,.....====...,....", "...,.....======.......", ".,......=======..,....", "....,..========...,..,"},
        1.45, w, h);
  else
    drawHillGround(p.pen(), {".,....=====.,...", "..,..=======..,.", ",....=======...,", "..,...=====..,..", ".....,...,......"}, 1.9, w,
                   h);
  drawStageTree(p.pen(), w * .03, h * .86, h / 420., true, 5);
  drawStageTree(p.pen(), w * .975, h * .88, h / 400., false, 8);
  if (login) drawHeroes(p.pen(), w, h);
  return p;
}

}  // namespace art
