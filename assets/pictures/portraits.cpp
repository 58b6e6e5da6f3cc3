#include "pictures/emblems.h"
#include "pictures/pieces.h"
#include "pictures/world/creature.h"
#include "pictures/world/figure.h"

namespace art {

// In the names of pictures, zhan is the warrior, fa the mage and gong the archer. A 2 at the end means the other sex.
static Look lookOf(const Name& name) {
  int other = name.number() == 2 ? 3 : 0;
  if (name.has("zhan warrior")) return heroLook(1 + other);
  if (name.has("fahead mage")) return heroLook(2 + other);
  if (name.has("gong archer")) return heroLook(3 + other);
  if (name.has("career")) return heroLook(name.number());
  return npcLook(name.text());
}

// Draws a round frame, and inside it what `draw` paints.
static Picture framed(int scale, const std::function<void(cairo_t*)>& draw) {
  constexpr double MIDDLE = 42, RADIUS = 34.5;
  Picture p(84 * scale, 84 * scale);
  cairo_scale(p.pen(), scale, scale);
  drawMedalBody(p.pen(), MIDDLE, MIDDLE - 1, 40, mix(jade, ivory, .45));
  cairo_save(p.pen());
  disc(MIDDLE, MIDDLE - 1, RADIUS)(p.pen());
  cairo_clip(p.pen());
  draw(p.pen());
  cairo_restore(p.pen());
  drawLine(p.pen(), disc(MIDDLE, MIDDLE - 1, RADIUS), ink, 2);
  return p;
}

// The head of a person, with hat and beard.
static Picture framed(int scale, const Look& look) {
  constexpr double FIGURE_SCALE = 1.08;
  return framed(scale, [&](cairo_t* pen) {
    drawBody(pen, {42, 44 + 95 * FIGURE_SCALE}, pi / 10, poseOf(Action::Stand, 0, look.arm, 0), look, FIGURE_SCALE);
  });
}

Picture portrait(const Name& name, int scale) {
  if (name.has("nobody")) return framed(scale, [](cairo_t*) {});
  if (name.has("fairy")) return creaturePortrait("凌波仙子", scale);
  if (name.has("boss monster")) return framed(scale, [](cairo_t* pen) { drawEmblem(pen, Name("demon"), 42, 42, 54); });
  bool ofHero = name.has("npchead/") && name.number() >= 1 && name.number() <= 6;  // the portraits of the six heroes in dialogues
  return framed(scale, ofHero ? heroLook(name.number()) : lookOf(name));
}

Picture creaturePortrait(std::string_view name, int scale) {
  Creature c = creatureNamed(name);
  if (c.plan == Plan::Person) return framed(scale, c.look);
  return framed(scale, [&](cairo_t* pen) { drawCreaturesHead(pen, {38, 48}, 19.5, pi / 5, c); });
}

Picture standing(const Name& name, int w, int h) {
  Picture p(w, h);
  double size = h / 150.;
  Point foot{w / 2. - 6 * size, h - 14 * size};
  castShadow(p.pen(), foot, size);
  drawPerson(p.pen(), foot, pi / 7, {.look = lookOf(name)}, size);
  return p;
}

}  // namespace art
