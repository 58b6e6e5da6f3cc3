// Draws snakes and dragons.
#include "pictures/world/creature.h"

namespace art {

namespace {

// The fields after m are computed from those before them, so a caller sets just three, and their
// order of declaration matters.
struct Snake {
  Doll& d;
  const Creature& c;
  Moment m;
  bool dragon = c.crest == Crest::Horns, towards = std::cos(d.turn) > 0;
  // Pushes the neck forward and back within one attack: 0 at t = 0, 16 at t = .5, 0 again at t =
  // 1.
  double strike = m.action == Action::Attack ? std::sin(pi * m.t) * 16 : 0, r = dragon ? 13.5 : 11;

  // Returns a point of the spine, where `s` is 0 at the tail and 1 at the neck.
  Vec spine(double s) const {
    if (m.action == Action::Fall) return {std::sin(s * 2 * pi * 1.1) * 16, r * .8, (s - .5) * 110};
    // up is 0 for the rear 55% of the body and grows to 1 at the neck. Its square bends the neck
    // gently: s = .775 gives .5, and so 13.5 of the 54 units of height.
    const double crawl = m.action == Action::Walk ? pi * m.t : 0, turns = s * 2 * pi * 1.35 + crawl, up = std::max(0., s - .55) / .45;
    return {std::cos(turns) * 26 * (1 - up * .85), r * .8 + up * up * 54 + (dragon ? s * 14 : 0),
            std::sin(turns) * 22 * (1 - up * .6) + up * (8 + strike)};
  }
  void body() const {
    constexpr int rings = 60;
    for (int i = 0; i <= rings; ++i) {
      const double s = double(i) / rings, thick = r * std::min(1., .25 + s * 1.6);
      const Vec at = spine(s);
      if (dragon && i % 4 == 0)
        d.shape({at + Vec{0, thick * .7, 4}, at + Vec{0, thick * 1.9, -3}, at + Vec{0, thick * .7, -5}}, gold, -1, false);
      // The copied snake still refers to the doll and the creature, so both must exist for as long
      // as the lambda is used.
      d.add(d.depth(at) + s * 6, [=, snake = *this] {
        const Doll& doll = snake.d;
        oval(doll.pen, doll.at(at), thick * doll.size, thick * doll.size);
        solid(doll.pen, i % 6 < 3 ? snake.c.coat : dim(snake.c.coat, .12), i % rings ? .35 : .9, .24);
        if (!snake.towards) return;
        oval(doll.pen, doll.at(at + Vec{0, -thick * .35, thick * .4}), thick * .5 * doll.size, thick * .42 * doll.size);
        flat(doll.pen, fade(snake.c.second, .75));
      });
    }
  }
  void mane(Vec head) const {
    const auto at = [&](double angle, double out, double back) {
      return head + Vec{std::sin(angle) * out, std::cos(angle) * out - 4, back};
    };
    // Nine tufts from -2.2 to 2.2, where 0 points straight up, leave the throat free. The limit of
    // 2.3 keeps rounding from dropping the last one.
    for (double a = -2.2; a < 2.3; a += .55) d.shape({at(a, 8, -4), at(a + .2, 26, -8), at(a + .5, 9, -4)}, gold, 0, false);
  }
  void face(Vec head) const {
    d.limb(head + Vec{0, -4, 8}, head + Vec{0, -6, 17}, r * .85, r * .66, light(c.coat, .25));
    if (dragon) {
      const double sway = std::sin(2 * pi * m.t) * 3;
      for (const double side : {-1., 1.})
        d.strip({head + Vec{side * 6, -6, 20}, head + Vec{side * 20, -2, 24}, head + Vec{side * 28, -14 + sway, 20}}, gold, 2);
    } else {
      d.strip({head + Vec{0, -9, 22}, head + Vec{0, -11, 30}, head + Vec{2, -9, 34}}, vermilion, 1.8);
    }
    addEyes(d, head + Vec{0, 4, 0}, r * 1.35, gold, m.action == Action::Hit || m.action == Action::Fall);
  }
};

}  // namespace

Doll::Knot addSnake(Doll& doll, const Creature& creature, Moment moment) {
  const Snake snake{.d = doll, .c = creature, .m = moment};
  // The head follows the end of the spine and so takes part in a strike. In a fall it rests .3
  // instead of 1.1 radii above it.
  const Vec head = snake.spine(1) + Vec{0, snake.r * (moment.action == Action::Fall ? .3 : 1.1), 5};
  snake.body();
  doll.group(40);
  if (snake.dragon) snake.mane(head);
  doll.ball(head, snake.r * 1.4, creature.coat, .9);
  if (snake.towards) snake.face(head);
  addCrest(doll, head, snake.r * 1.1, creature);
  doll.group();
  return {head + Vec{0, -4, 0}, snake.r * 1.55};
}

}  // namespace art
