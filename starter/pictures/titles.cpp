// The name of the game, and the pictures that a player sees first. Only here do words belong to a picture.
#include "pictures/pieces.h"

namespace art {

constexpr const char* GAME_NAME = "霞落青云";

// One line of brushed characters around a point.
static Path letters(const std::string& text, double x, double y, double size) {
  return [=](cairo_t* pen) {
    cairo_select_font_face(pen, "AR PL KaitiM GB", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
    cairo_set_font_size(pen, size);
    cairo_text_extents_t room;
    cairo_text_extents(pen, text.c_str(), &room);
    cairo_move_to(pen, x - room.width / 2 - room.x_bearing, y - room.height / 2 - room.y_bearing);
    cairo_text_path(pen, text.c_str());
  };
}

void gameName(cairo_t* pen, double x, double y, double size) {
  cairo_save(pen);
  cairo_set_fill_rule(pen, CAIRO_FILL_RULE_WINDING);  // strokes of a character overlap
  const Path name = letters(GAME_NAME, x, y, size);
  halo(pen, name, fade(night, .7), size * .12);
  line(pen, name, ink, size * .09);
  line(pen, name, ivory, size * .045);
  gradient(pen, name, {hex(0xF3C65B), vermilion, dark(vermilion, .35)});
  cairo_restore(pen);
}

Picture titlePage(int w, int h) {
  Picture p = scenery(Name("rose dawn"), w, h);
  gameName(p.pen(), w / 2., h * .25, 160);
  return p;
}

Picture advicePage(int w, int h) {
  Picture p(w, h);
  gradient(p.pen(), box(0, 0, w, h, 0), {hex(0xFBF4E4), ivory});
  fill(p.pen(), letters("健康游戏忠告", w / 2., h * .26, 46), vermilion);
  double y = h * .43;
  for (const char* text :
       {"抵制不良游戏　拒绝盗版游戏", "注意自我保护　谨防受骗上当", "适度游戏益脑　沉迷游戏伤身", "合理安排时间　享受健康生活"}) {
    fill(p.pen(), letters(text, w / 2., y, 32), ink);
    y += 56;
  }
  return p;
}

}  // namespace art
