// Draws snakes and dragons.
#include "pictures/world/creature.h"

namespace art {

namespace {

// The members below `moment` are computed from those above them, in order of declaration, so
// `isDragon` must stay above `r`.
struct Snake {
  Doll& doll;
  const Creature& creature;
  Moment moment;
  bool isDragon = creature.crest == Crest::Horns, facesViewer = std::cos(doll.turn) > 0;
  double strike = moment.attackSwing() * 16;
  double r = isDragon ? 13.5 : 11;

  // Returns a point of the spine, where `s` is 0 at the tail and 1 at the neck.
  Vec spine(double s) const {
    // One coil of 1.3 turns narrows from a radius of 50 at the tail to 28 at the neck. Its last
    // quarter climbs by up to 1.25 r, which lifts the neck above the coil.
    if (moment.action == Action::Fall && creature.isAsleep) {  // coiled, with the head on top
      double turns = s * 2 * pi * 1.3, out = 50 - 22 * s;
      return {std::cos(turns) * out, r * .8 + std::max(0., s - .75) * r * 5, std::sin(turns) * out};
    }
    if (moment.action == Action::Fall) return {std::sin(s * 2 * pi * 1.1) * 16, r * .8, (s - .5) * 110};
    double crawl = moment.action == Action::Walk ? pi * moment.t : 0;
    // `up` is 0 for the first 55% of the body and grows to 1 at the neck: s = .775 gives .5, which
    // squared lifts the spine by 13.5 of 54. The strike is scaled by `up` too, so the part on the
    // ground stays put while the neck lunges.
    double turns = s * 2 * pi * 1.35 + crawl, up = std::max(0., s - .55) / .45;
    return {std::cos(turns) * 26 * (1 - up * .85), r * .8 + up * up * 54 + (isDragon ? s * 14 : 0),
            std::sin(turns) * 22 * (1 - up * .6) + up * (8 + strike)};
  }
  void body() const {
    constexpr int RING_COUNT = 60;
    for (int i = 0; i <= RING_COUNT; ++i) {
      double s = static_cast<double>(i) / RING_COUNT;
      // A quarter of the full thickness at the tail, and all of it from about s = .47 on.
      double thick = r * std::min(1., .25 + s * 1.6);
      Vec at = spine(s);
      if (isDragon && i % 4 == 0)
        doll.addShape({at + Vec{0, thick * .7, 4}, at + Vec{0, thick * 1.9, -3}, at + Vec{0, thick * .7, -5}}, gold, -1, false);
      // The lambda takes copies of the ring's values and of the whole Snake, so that it depends
      // neither on this loop nor on the local in addSnake(). Adding up to 6 towards the neck
      // separates rings of equal depth.
      doll.add(doll.depth(at) + s * 6, [=, snake = *this] {
        const Doll& doll = snake.doll;
        addOval(doll.pen, doll.toScreen(at), thick * doll.size, thick * doll.size);
        // Three plain rings alternate with three darker ones. The second modulo is 0 only for i =
        // 0 and i = 60, so the two ends get .9 and the rings between them .35.
        fillShaded(doll.pen, i % 6 < 3 ? snake.creature.coat : dim(snake.creature.coat, .12), i % RING_COUNT ? .35 : .9, .24);
        if (!snake.facesViewer) return;
        addOval(doll.pen, doll.toScreen(at + Vec{0, -thick * .35, thick * .4}), thick * .5 * doll.size, thick * .42 * doll.size);
        fillFlat(doll.pen, fade(snake.creature.second, .75));
      });
    }
  }
  void mane(Vec head) const {
    auto at = [&](double angle, double out, double back) { return head + Vec{std::sin(angle) * out, std::cos(angle) * out - 4, back}; };
    // Nine tufts from -2.2 to 2.2, where 0 points straight up, leave a gap at the bottom. The
    // bound of 2.3 lets the last one in despite rounding.
    for (double a = -2.2; a < 2.3; a += .55) doll.addShape({at(a, 8, -4), at(a + .2, 26, -8), at(a + .5, 9, -4)}, gold, 0, false);
  }
  void face(Vec head) const {
    doll.addLimb(head + Vec{0, -4, 8}, head + Vec{0, -6, 17}, r * .85, r * .66, lighten(creature.coat, .25));
    if (isDragon) {
      double sway = std::sin(2 * pi * moment.t) * 3;
      for (double side : {-1., 1.})
        doll.addStrip({head + Vec{side * 6, -6, 20}, head + Vec{side * 20, -2, 24}, head + Vec{side * 28, -14 + sway, 20}}, gold, 2);
    } else {
      doll.addStrip({head + Vec{0, -9, 22}, head + Vec{0, -11, 30}, head + Vec{2, -9, 34}}, vermilion, 1.8);
    }
    bool eyesClosed = creature.isAsleep || moment.action == Action::Hit || moment.action == Action::Fall;
    addEyes(doll, head + Vec{0, 4, 0}, r * 1.35, gold, creature.mood, eyesClosed);
  }
};

}  // namespace

Doll::Ball addSnake(Doll& doll, const Creature& creature, Moment moment) {
  Snake snake{.doll = doll, .creature = creature, .moment = moment};
  // The head starts from the same spine() as the rings, so it stays on the neck in every pose.
  Vec head = snake.spine(1) + Vec{0, snake.r * (moment.action == Action::Fall ? .3 : 1.1), 5};
  snake.body();
  doll.group(40);
  if (snake.isDragon) snake.mane(head);
  doll.addBall(head, snake.r * 1.4, creature.coat, .9);
  if (snake.facesViewer) snake.face(head);
  addCrest(doll, head, snake.r * 1.1, creature);
  doll.group();
  return {head + Vec{0, -4, 0}, snake.r * 1.55};
}

}  // namespace art
