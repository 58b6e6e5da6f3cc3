/*
 * Turns a name into a figure's look and draws it as a head in a round medal or as a whole person.
 * The two pictures share lookOf, so a name wears the same clothes in both.
 */
#include "pictures/emblems.h"
#include "pictures/pieces.h"
#include "pictures/world/figure.h"

namespace art {

// zhan, fa and gong are the warrior, the mage and the archer; a 2 at the end means the other sex.
static Look lookOf(const Name& name) {
  // Careers 1 to 3 become 4 to 6: a mage with a 2 gets career 5.
  const int other = name.number() == 2 ? 3 : 0;
  if (name.has("zhan warrior")) return career(1 + other);
  if (name.has("fahead mage")) return career(2 + other);
  if (name.has("gong archer")) return career(3 + other);
  if (name.has("career")) return career(name.number());
  return passer(name.text());
}

Picture portrait(const Name& name) {
  constexpr double middle = 42, r = 34.5;
  Picture p(84, 84);
  lacquer(p.pen(), middle, middle - 1, 40, mix(jade, ivory, .45));
  cairo_save(p.pen());
  disc(middle, middle - 1, r)(p.pen());
  cairo_clip(p.pen());
  if (name.has("boss monster")) {
    emblem(p.pen(), Name("demon"), middle, middle, 54);
  } else {
    const Look look = lookOf(name);
    // The feet stand at 178, far below the 84 high picture, so only the upper body reaches the
    // disc.
    drawBody(p.pen(), {middle - 4, 178}, pi / 10, poseOf(Action::Stand, 0, look.arm, 0), look, 1.42);
  }
  cairo_restore(p.pen());
  line(p.pen(), disc(middle, middle - 1, r), ink, 2);
  return p;
}

Picture standing(const Name& name, int w, int h) {
  Picture p(w, h);
  const double size = h / 150.;
  drawPerson(p.pen(), {w / 2. - 6 * size, h - 14 * size}, pi / 7, {.look = lookOf(name)}, size);
  return p;
}

}  // namespace art
