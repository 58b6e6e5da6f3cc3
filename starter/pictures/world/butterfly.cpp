/*
 * Adds a butterfly to a doll as two mirrored pairs of wings around a thin dark body, and returns a
 * knot of radius 26 at that body. One sine wave drives both the height and the wing spread; in a
 * Fall the height stays at 12 and upright offsets shrink to .4.
 */
#include "pictures/world/creature.h"

namespace art {

// A butterfly always shows both wings to the viewer, because it would be hardly visible from the side.
Doll::Knot addButterfly(Doll& d, const Creature& c, Moment m) {
  const bool fallen = m.action == Action::Fall;
  const double flap = std::sin(2 * pi * m.t), spread = .8 + .2 * flap, flat = fallen ? .4 : 1;
  const Vec across{std::cos(d.turn), 0, std::sin(d.turn)}, body{0, fallen ? 12 : 50 + flap * 4, 0};
  for (const double side : {-1., 1.}) {
    // The flap narrows the wings sideways: spread runs from .6 to 1, so x = 30 lands between 18
    // and 30.
    const auto on = [&](double x, double y) { return body + across * (side * x * spread) + Vec{0, y * flat, 0}; };
    d.shape({on(0, 0), on(22, -2), on(28, -18), on(14, -27), on(3, -14)}, dim(c.coat, .15), -3);
    d.shape({on(0, 0), on(8, 22), on(30, 33), on(40, 20), on(30, 0)}, c.coat, -2);
    d.ball(on(25, 18), 5, light(c.coat, .7), 1, 1);
    d.ball(on(17, -14), 3, light(c.coat, .7), 1, 1);
    d.limbs({{on(1, 16), .8}, {on(4, 26), .8}, {on(9, 31), 1.4}}, ink, 4);
  }
  d.limb(body + Vec{0, 12 * flat, 0}, body + Vec{0, -16 * flat, 0}, 4, 2, ink, 5);
  d.ball(body + Vec{0, 14 * flat, 0}, 5, ink, 1, 6);
  return {body, 26};
}

}  // namespace art
