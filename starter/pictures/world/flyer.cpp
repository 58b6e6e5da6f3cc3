// Birds and bats.
#include "pictures/world/creature.h"

namespace art {

static void addWing(Doll& d, const Creature& c, Vec body, double side, double flap) {
  const auto on = [&](double x, double y) { return body + Vec{side * x, y + flap * x * .22, -4}; };
  if (c.bushy) {  // feathers
    for (int i = 5; i >= 0; --i) {
      const double angle = .55 - i * .26, length = 60 - i * 6.;
      const Vec tip = on(10 + std::cos(angle) * length, 4 + std::sin(angle) * length), root = on(8, 2), middle = (root + tip) * .5;
      d.shape({root, middle + Vec{0, 7, 0}, tip, middle + Vec{0, -7, 0}}, mix(dim(c.coat, .2), light(c.coat, .3), i / 5.), -6 + i * .1);
    }
    return;
  }
  d.shape({on(8, 6), on(24, 22), on(46, 20), on(56, 2), on(44, 4), on(38, -8), on(28, -2), on(20, -12), on(8, -4)}, dim(c.coat, .12), -6,
          false);
  for (const Point tip : {Point{46, 18}, {37, -6}, {21, -10}})
    d.strip({on(10, 4), on(tip.x * .6, tip.y * .5 + 6), on(tip.x, tip.y)}, fade(dim(c.coat, .6), .6), 1.4, -5);
}

void addFlyer(Doll& d, const Creature& c, Moment m) {
  const double flap = std::sin(2 * pi * m.t), dive = m.action == Action::Attack ? std::sin(pi * m.t) * 18 : 0;
  const bool bird = c.bushy;
  const Vec body{0, 54 + flap * 3 - dive, dive};
  for (const double side : {-1., 1.}) {
    addWing(d, c, body, side, flap);
    if (!bird) d.shape({body + Vec{side * 5, 10, 0}, body + Vec{side * 13, 28, 0}, body + Vec{side * 15, 8, 0}}, c.coat, 1, false);
    d.limb(body + Vec{side * 5, -14, 4}, body + Vec{side * 5, -21, 6}, 2.4, 1.4, gold, -1);
  }
  if (bird) d.limbs({{body + Vec{0, -4, -14}, 7}, {body + Vec{0, -8, -26}, 8}, {body + Vec{0, -14, -38}, 3}}, dim(c.coat, .1), -8);
  d.ball(body, 19, c.coat, .95, 4);
  if (std::cos(d.turn) > 0) {
    d.group(d.depth(body) + 6);
    d.ball(body + Vec{0, -7, 10}, 10, light(c.coat, .5), .8);
    addEyes(d, body + Vec{0, 3, 0}, 19, gold, m.action == Action::Hit || m.action == Action::Fall);
    if (bird) d.shape({body + Vec{-5, 0, 18}, body + Vec{5, 0, 18}, body + Vec{0, -7, 29}}, gold, 0, false);
    else
      for (const double side : {-1., 1.})
        d.shape({body + Vec{side * 5 - 2, -6, 17}, body + Vec{side * 5, -12, 17}, body + Vec{side * 5 + 2, -6, 17}}, ivory, 0, false);
    d.group();
  }
  addCrest(d, body, 19, c);
}

}  // namespace art
