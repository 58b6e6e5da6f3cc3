// Draws birds and bats.
#include "pictures/world/creature.h"

namespace art {

// Multiplying x by `side` lets one set of numbers serve both wings. The flap lifts a point in
// proportion to its distance from the body, so the tip swings furthest: at flap 1, x = 50 rises by
// 11 but x = 8 by less than 2.
static void addWing(Doll& d, const Creature& c, Vec body, double side, double flap) {
  const auto on = [&](double x, double y) { return body + Vec{side * x, y + flap * x * .22, -4}; };
  if (c.tail != Tail::Thin) {  // feathers
    for (int i = 5; i >= 0; --i) {
      // The feathers fan out from 60 long at angle .55 (i = 0) to 30 long at -.75 (i = 5). The
      // tenths added to the depth keep neighbours apart.
      const double angle = .55 - i * .26, length = 60 - i * 6.;
      const Vec tip = on(10 + std::cos(angle) * length, 4 + std::sin(angle) * length), root = on(8, 2), middle = (root + tip) * .5;
      d.shape({root, middle + Vec{0, 7, 0}, tip, middle + Vec{0, -7, 0}}, mix(dim(c.coat, .2), light(c.coat, .3), i / 5.), -6 + i * .1);
      // `tip + middle * -1` is the way from middle to tip, so the pale band covers 75 to 90
      // percent of the feather.
      if (c.marks == Marks::Tips) d.limb(middle + (tip + middle * -1) * .5, middle + (tip + middle * -1) * .8, 2.6, 1, ivory, -6 + i * .1);
    }
    return;
  }
  d.shape({on(8, 6), on(24, 22), on(46, 20), on(56, 2), on(44, 4), on(38, -8), on(28, -2), on(20, -12), on(8, -4)}, dim(c.coat, .12), -6,
          false);
  for (const Point tip : {Point{46, 18}, {37, -6}, {21, -10}})
    d.strip({on(10, 4), on(tip.x * .6, tip.y * .5 + 6), on(tip.x, tip.y)}, fade(dim(c.coat, .6), .6), 1.4, -5);
}

// The long tail feathers of a peacock, each with an eye at its end.
static void addTrain(Doll& d, const Creature& c, Vec body, double flap) {
  // Seen from the front the train lies 12 behind the body, seen from behind 12 before it. The bare
  // group() below ends this.
  d.group(d.depth(body) - (std::cos(d.turn) > 0 ? 12 : -12));
  for (const double side : {-1., 1., -.5, .5, 0.}) {
    const Vec root = body + Vec{side * 5, -8, -13}, middle = root + Vec{side * 12, -14, -14},
              tip = root + Vec{side * 22, -38 + std::abs(side) * 8, -22 - flap * 3};
    d.limbs({{root, 4}, {middle, 3.4}, {tip, 5.6}}, mix(c.coat, c.second, .25 + std::abs(side) * .35));
    d.ball(tip, 3.2, c.second);
    d.ball(tip, 1.5, jade);
  }
  d.group();
}

// The body is head and trunk in one ball, so the crest, the eyes and the returned knot all use its
// middle and radius 19. A tail other than Thin makes it a bird; Thin gives bare wings, ears and
// fangs.
Doll::Knot addFlyer(Doll& d, const Creature& c, Moment m) {
  const bool fallen = m.action == Action::Fall;
  // A fallen flyer holds its wings at -1.2, lower than any flap reaches. The dive is half a sine
  // wave: it starts and ends at 0 and at t = .5 takes the body 18 down and 18 forward.
  const double flap = fallen ? -1.2 : std::sin(2 * pi * m.t), dive = m.action == Action::Attack ? std::sin(pi * m.t) * 18 : 0;
  const bool bird = c.tail != Tail::Thin;
  const Vec body{0, fallen ? 18 : 54 + flap * 3 - dive, dive};
  for (const double side : {-1., 1.}) {
    addWing(d, c, body, side, flap);
    if (!bird) d.shape({body + Vec{side * 5, 10, 0}, body + Vec{side * 13, 28, 0}, body + Vec{side * 15, 8, 0}}, c.coat, 1, false);
    d.limb(body + Vec{side * 5, -14, 4}, body + Vec{side * 5, -21, 6}, 2.4, 1.4, gold, -1);
  }
  if (c.tail == Tail::Bushy)
    d.limbs({{body + Vec{0, -4, -14}, 7}, {body + Vec{0, -8, -26}, 8}, {body + Vec{0, -14, -38}, 3}}, dim(c.coat, .1), -8);
  if (c.tail == Tail::Train) addTrain(d, c, body, flap);
  d.ball(body, 19, c.coat, .95, 4);
  if (std::cos(d.turn) > 0) {
    // The face gets a group just in front of the body, and is left out when the flyer looks away.
    d.group(d.depth(body) + 6);
    d.ball(body + Vec{0, -7, 10}, 10, light(c.coat, .5), .8);
    addEyes(d, body + Vec{0, 3, 0}, 19, gold, m.action == Action::Hit || fallen);
    if (c.marks == Marks::Tips) {  // a bird of prey
      d.shape({body + Vec{-5, 1, 17}, body + Vec{5, 1, 17}, body + Vec{0, -2, 26}, body + Vec{0, -10, 26}, body + Vec{0, -6, 19}}, gold);
      for (const double side : {-1., 1.}) d.strip({body + Vec{side * 4, 9, 18}, body + Vec{side * 13, 15, 12}}, ink, 2);
    } else if (bird) {
      d.shape({body + Vec{-5, 0, 18}, body + Vec{5, 0, 18}, body + Vec{0, -7, 29}}, gold, 0, false);
    } else {
      for (const double side : {-5., 5.})  // fangs
        d.shape({body + Vec{side - 2, -6, 17}, body + Vec{side, -12, 17}, body + Vec{side + 2, -6, 17}}, ivory, 0, false);
    }
    d.group();
  }
  addCrest(d, body, 19, c);
  return {body, 19};
}

}  // namespace art
