// Draws the name of the game, the splash screens, and the titles of players. All other pictures are without words, except the signs on the
// maps.
#include "pictures/emblems.h"
#include "pictures/pieces.h"

namespace art {

constexpr const char* GAME_NAME = "霞落青云";

// The outline of a line of brushed characters, centred at (x, y).
static Path letters(const std::string& text, double x, double y, double size) {
  return [=](cairo_t* pen) {
    cairo_select_font_face(pen, "AR PL KaitiM GB", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
    cairo_set_font_size(pen, size);
    cairo_text_extents_t room;
    cairo_text_extents(pen, text.c_str(), &room);
    // Centres what is visible rather than the font's line box: the bearings lead from the text's
    // origin to its ink. With x = 200, a width of 100 and a bearing of 4, the origin is 146 and
    // the ink goes from 150 to 250.
    cairo_move_to(pen, x - room.width / 2 - room.x_bearing, y - room.height / 2 - room.y_bearing);
    cairo_text_path(pen, text.c_str());
  };
}

void drawGameName(cairo_t* pen, double x, double y, double size) {
  cairo_save(pen);
  cairo_set_fill_rule(pen, CAIRO_FILL_RULE_WINDING);  // strokes of a character overlap
  Path name = letters(GAME_NAME, x, y, size);
  // The layers go from the widest to the narrowest. At size 160 the dark line is 14.4 wide and the
  // light one 7.2, so each shows as a border around the layer above it.
  drawHalo(pen, name, fade(night, .7), size * .12);
  drawLine(pen, name, ink, size * .09);
  drawLine(pen, name, ivory, size * .045);
  fillGradient(pen, name, {hex(0xF3C65B), vermilion, darken(vermilion, .35)});
  cairo_restore(pen);
}

Picture titlePage(int w, int h) {
  Picture p = scenery(Name("rose dawn"), w, h);
  // The size of the name is fixed at 160, while its place follows w and h.
  drawGameName(p.pen(), w / 2., h * .25, 160);
  return p;
}

Picture titlePlate(const std::string& title, Colour colour) {
  static constexpr const char* WING = "g M8 50 Q30 4 92 14 Q84 30 70 32 Q84 36 78 50 Q66 50 60 48 Q66 62 54 68 Q30 74 8 50Z";
  constexpr double MIDDLE = 92;
  Picture p(2 * MIDDLE, 48);
  for (double side : {-1., 1.})
    drawAt(p.pen(), {MIDDLE + side * 68, 24, side * .46, .46}, [&] {
      cairo_translate(p.pen(), -50, -40);
      drawParts(p.pen(), WING, gold, 6);
    });
  drawRelief(p.pen(), plaque(MIDDLE - 58, 7, 116, 34, 7), darken(gold, .1), 1.5);
  // The negative depth makes this field look sunk into the golden plate, which shows 3 pixels
  // around it.
  drawRelief(p.pen(), plaque(MIDDLE - 55, 10, 110, 28, 6), colour, -1.5, 1);
  cairo_set_fill_rule(p.pen(), CAIRO_FILL_RULE_WINDING);
  Path words = letters(title, MIDDLE, 24, 23);
  drawLine(p.pen(), words, darken(colour, .6), 3);
  fillGradient(p.pen(), words, {ivory, brighten(gold)});
  return p;
}

Picture advicePage(int w, int h) {
  Picture p(w, h);
  fillGradient(p.pen(), box(0, 0, w, h, 0), {hex(0xFBF4E4), ivory});
  fillPath(p.pen(), letters("健康游戏忠告", w / 2., h * .26, 46), vermilion);
  // With h = 600 the lines stand at y = 258, 314, 370 and 426, as their distance does not depend
  // on h.
  double y = h * .43;
  for (const char* text :
       {"抵制不良游戏　拒绝盗版游戏", "注意自我保护　谨防受骗上当", "适度游戏益脑　沉迷游戏伤身", "合理安排时间　享受健康生活"}) {
    fillPath(p.pen(), letters(text, w / 2., y, 32), ink);
    y += 56;
  }
  return p;
}

}  // namespace art
