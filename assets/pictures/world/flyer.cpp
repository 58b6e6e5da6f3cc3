// Draws birds and bats.
#include "pictures/world/creature.h"

namespace art {

static void addWing(Doll& doll, const Creature& creature, Vec body, double side, double flap) {
  // Maps wing coordinates, x outwards and y upwards, to the doll. The lift grows with x, so the
  // wing swings around the body: at flap 1, a point at x = 10 rises by 2.2 and one at x = 50 by
  // 11.
  auto on = [&](double x, double y) { return body + Vec{side * x, y + flap * x * .22, -4}; };
  // The tail decides the kind of wing: a thin one, which is also the default, means a bat.
  if (creature.tail != Tail::Thin) {  // feathers
    // From the short, light feather that points down (length 30) to the long, dark one that points
    // up (length 60). At equal depth, the shorter ones lie in front because of the i * .1 below.
    for (int i = 5; i >= 0; --i) {
      double angle = .55 - i * .26, length = 60 - i * 6.;
      Vec tip = on(10 + std::cos(angle) * length, 4 + std::sin(angle) * length), root = on(8, 2);
      Vec middle = (root + tip) * .5;
      doll.addShape({root, middle + Vec{0, 7, 0}, tip, middle + Vec{0, -7, 0}},
                    mix(dim(creature.coat, .2), lighten(creature.coat, .3), i / 5.), -6 + i * .1);
      if (creature.marks == Marks::Tips)
        doll.addLimb(middle + (tip + middle * -1) * .5, middle + (tip + middle * -1) * .8, 2.6, 1, ivory, -6 + i * .1);
    }
    return;
  }
  doll.addShape({on(8, 6), on(24, 22), on(46, 20), on(56, 2), on(44, 4), on(38, -8), on(28, -2), on(20, -12), on(8, -4)},
                dim(creature.coat, .12), -6, false);
  for (Point tip : {Point{46, 18}, {37, -6}, {21, -10}})
    doll.addStrip({on(10, 4), on(tip.x * .6, tip.y * .5 + 6), on(tip.x, tip.y)}, fade(dim(creature.coat, .6), .6), 1.4, -5);
}

// The long tail feathers of a peacock, each with an eye at its end.
static void addTrain(Doll& doll, const Creature& creature, Vec body, double flap) {
  // The train hangs at the back, so it goes behind the body when the face is visible and in front
  // of it otherwise. The distance of 12 has to exceed the 4 by which addFlyer brings the body
  // forward.
  doll.group(doll.depth(body) - (std::cos(doll.turn) > 0 ? 12 : -12));
  // The group paints in this order, so the middle feather comes last and covers the outer ones.
  for (double side : {-1., 1., -.5, .5, 0.}) {
    Vec root = body + Vec{side * 5, -8, -13};
    Vec middle = root + Vec{side * 12, -14, -14};
    Vec tip = root + Vec{side * 22, -38 + std::abs(side) * 8, -22 - flap * 3};
    doll.addBentLimb({{root, 4}, {middle, 3.4}, {tip, 5.6}}, mix(creature.coat, creature.second, .25 + std::abs(side) * .35));
    doll.addBall(tip, 3.2, creature.second);
    doll.addBall(tip, 1.5, jade);
  }
  doll.group();
}

Doll::Ball addFlyer(Doll& doll, const Creature& creature, Moment moment) {
  bool hasFallen = moment.action == Action::Fall;
  double flap = hasFallen ? -1.2 : std::sin(2 * pi * moment.t);
  double dive = moment.attackSwing() * 18;
  bool isBird = creature.tail != Tail::Thin;
  // An attack moves the body down and forward by up to 18. A fallen flyer rests on the ground: its
  // centre is at 18, and the ball below is 19 * .95 = 18.05 high from centre to edge.
  Vec body{0, hasFallen ? 18 : 54 + flap * 3 - dive, dive};
  for (double side : {-1., 1.}) {
    addWing(doll, creature, body, side, flap);
    if (!isBird)
      doll.addShape({body + Vec{side * 5, 10, 0}, body + Vec{side * 13, 28, 0}, body + Vec{side * 15, 8, 0}}, creature.coat, 1, false);
    doll.addLimb(body + Vec{side * 5, -14, 4}, body + Vec{side * 5, -21, 6}, 2.4, 1.4, gold, -1);
  }
  if (creature.tail == Tail::Bushy)
    doll.addBentLimb({{body + Vec{0, -4, -14}, 7}, {body + Vec{0, -8, -26}, 8}, {body + Vec{0, -14, -38}, 3}}, dim(creature.coat, .1), -8);
  if (creature.tail == Tail::Train) addTrain(doll, creature, body, flap);
  doll.addBall(body, 19, creature.coat, .95, 4);
  // The face exists only when seen from the front. Its depth of 6 above the body keeps it over the
  // body's ball, which has 4.
  if (std::cos(doll.turn) > 0) {
    doll.group(doll.depth(body) + 6);
    doll.addBall(body + Vec{0, -7, 10}, 10, lighten(creature.coat, .5), .8);
    addEyes(doll, body + Vec{0, 3, 0}, 19, gold, creature.mood, moment.action == Action::Hit || hasFallen);
    if (creature.marks == Marks::Tips) {  // a bird of prey
      doll.addShape({body + Vec{-5, 1, 17}, body + Vec{5, 1, 17}, body + Vec{0, -2, 26}, body + Vec{0, -10, 26}, body + Vec{0, -6, 19}},
                    gold);
      for (double side : {-1., 1.}) doll.addStrip({body + Vec{side * 4, 9, 18}, body + Vec{side * 13, 15, 12}}, ink, 2);
    } else if (isBird) {
      doll.addShape({body + Vec{-5, 0, 18}, body + Vec{5, 0, 18}, body + Vec{0, -7, 29}}, gold, 0, false);
    } else {
      for (double side : {-5., 5.})  // fangs
        doll.addShape({body + Vec{side - 2, -6, 17}, body + Vec{side, -12, 17}, body + Vec{side + 2, -6, 17}}, ivory, 0, false);
    }
    doll.group();
  }
  addCrest(doll, body, 19, creature);
  // The body is also the head, so the eyes, the crest and this result share its centre and radius.
  return {body, 19};
}

}  // namespace art
