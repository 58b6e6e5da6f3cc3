// Giants of stone and wood.
#include "pictures/world/creature.h"
#include "pictures/world/head.h"

namespace art {

static void addArm(Doll& d, const Creature& c, Vec chest, double side, double blow) {
  const Vec shoulder = chest + Vec{side * 28, 4, 0}, fist = shoulder + Vec{side * 9, -44 + blow * 70, 10 + blow * 22};
  d.group(d.depth(shoulder) > 0 ? 22 : -16);
  d.limbs({{shoulder, 10}, {(shoulder + fist) * .5 + Vec{side * 6, 0, 0}, 8}, {fist, 11}}, dim(c.coat, .08));
  d.ball(fist, 13, c.coat, .9);
  d.ball(shoulder, 15, c.coat, .85);
  d.ball(shoulder + Vec{side * 2, 8, 0}, 9, leaf, .5);  // moss
  d.group();
}

static void addGlowingEyes(Doll& d, Vec head) {
  d.add(0, [=, &d] {
    const Head h{d.pen, d.at(head), 17 * d.size, d.turn};
    for (const double side : {-.5, .5}) {
      const Point eye = onHead(h, d.turn + side, 0);
      glow(d.pen, eye, 9 * d.size, 8 * d.size, fade(gold, .9));
      oval(d.pen, eye, 2.8 * d.size, 2 * d.size);
      flat(d.pen, hex(0xFFF3C4));
    }
  });
}

void addGiant(Doll& d, const Creature& c, Moment m) {
  const double wave = std::sin(2 * pi * m.t), walk = m.action == Action::Walk ? wave * 8 : 0,
               blow = m.action == Action::Attack ? std::sin(pi * m.t) : 0;
  const Vec belly{0, 44 + wave, 0}, chest{0, 68 + wave, 4}, head{0, 92 + wave, 10};
  for (const double side : {-1., 1.}) {
    d.limbs({{belly + Vec{side * 13, -8, 0}, 11}, {{side * 15, 18, side * walk}, 10}, {{side * 16, 7, side * walk + 3}, 12}},
            dim(c.coat, .2), -20);
    addArm(d, c, chest, side, blow);
  }
  d.limb(chest, belly, 27, 19, c.coat, 1);
  for (const double x : {-12., 2., 13.})  // cracks or bark
    d.strip({chest + Vec{x, 8, 20}, chest + Vec{x + 3, -6, 22}, chest + Vec{x - 2, -20, 20}}, fade(dim(c.coat, .6), .55), 1.8, 4);
  d.group(30);
  d.ball(head, 17, light(c.coat, .08), .85);
  if (std::cos(d.turn) > 0) addGlowingEyes(d, head);
  addCrest(d, head, 17, c);
  d.group();
}

}  // namespace art
