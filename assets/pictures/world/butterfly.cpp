/*
 * Builds a butterfly on a doll: two mirrored wings, then the trunk and head between them. Wing
 * points run along the viewer's left-right axis, so the wings face the viewer at every turn of the
 * doll.
 */
#include "pictures/world/creature.h"

namespace art {

// A butterfly always shows both wings to the viewer, because it would be hardly visible from the side.
Doll::Ball addButterfly(Doll& doll, const Creature& creature, Moment moment) {
  bool hasFallen = moment.action == Action::Fall;
  double flap = std::sin(2 * pi * moment.t);
  double spread = .8 + .2 * flap;
  double flat = hasFallen ? .4 : 1;
  // A flying body hovers between 46 and 54 high with the beat of the wings; a fallen one lies at
  // 12.
  Vec across{std::cos(doll.turn), 0, std::sin(doll.turn)}, body{0, hasFallen ? 12 : 50 + flap * 4, 0};
  for (double side : {-1., 1.}) {
    auto on = [&](double x, double y) { return body + across * (side * x * spread) + Vec{0, y * flat, 0}; };
    doll.addShape({on(0, 0), on(22, -2), on(28, -18), on(14, -27), on(3, -14)}, dim(creature.coat, .15), -3);
    doll.addShape({on(0, 0), on(8, 22), on(30, 33), on(40, 20), on(30, 0)}, creature.coat, -2);
    doll.addBall(on(25, 18), 5, lighten(creature.coat, .7), 1, 1);
    doll.addBall(on(17, -14), 3, lighten(creature.coat, .7), 1, 1);
    doll.addBentLimb({{on(1, 16), .8}, {on(4, 26), .8}, {on(9, 31), 1.4}}, ink, 4);
  }
  doll.addLimb(body + Vec{0, 12 * flat, 0}, body + Vec{0, -16 * flat, 0}, 4, 2, ink, 5);
  doll.addBall(body + Vec{0, 14 * flat, 0}, 5, ink, 1, 6);
  return {body, 26};
}

}  // namespace art
