// Small round spirits: mushrooms, plants and ghosts.
#include <algorithm>

#include "pictures/world/creature.h"
#include "pictures/world/head.h"

namespace art {

namespace {

// Works out the pose once from `moment`, and the parts then hang on `low`, `face` and `h`, so that
// body, features and cap move together. Later members use earlier ones, so their order matters.
struct Spirit {
  Doll& doll;
  const Creature& creature;
  Moment moment;
  bool isFloating = creature.crest == Crest::Flame;
  double wave = std::sin(2 * pi * moment.t);
  // Only the positive half of the wave lifts a walking spirit: t = .25 gives 9, and from t = .5 to
  // 1 it stays on the ground.
  double hop = moment.action == Action::Walk ? std::max(0., wave) * 9 : moment.attackSwing() * 14;
  // Width and height change in opposite directions, like something soft: at the top of the wave it
  // is 1.6 taller and w is 1.2 less.
  double w = 25 * creature.bulk - wave * 1.2, h = 37 + wave * 1.6;
  // A floating spirit hovers 13 to 19 higher than one on the ground. The hop also moves it
  // forward, by .6 of its height.
  Vec low{0, hop + (isFloating ? 16 + wave * 3 : 0) + 3, hop * .6}, face = low + Vec{0, h * .48, 0};

  void body() const {
    doll.add(0, [*this] {
      Point p = doll.toScreen(low);
      double s = doll.size;
      // In both outlines x is a share of `w`, while y is a length before scaling, with negative
      // values above `low`.
      static constexpr Point SACK[] = {{-.8, 1}, {0, 4}, {.8, 1}, {1, -10}, {.55, -37}, {-.55, -37}, {-1, -10}};
      static constexpr Point VEIL[] = {{-1, -14}, {-.7, 1}, {-.3, -5}, {.1, 9}, {.4, -4}, {.8, 2}, {1, -14}, {.6, -37}, {-.6, -37}};
      std::vector<Point> edge;
      // Only points above -30 are stretched, so the top at -37 lands exactly at -h while the lower
      // edge keeps its shape.
      auto take = [&](Point q) { edge.push_back({p.x + q.x * w * s, p.y + q.y * (q.y < -30 ? h / 37 : 1) * s}); };
      if (isFloating) std::for_each(std::begin(VEIL), std::end(VEIL), take);
      else std::for_each(std::begin(SACK), std::end(SACK), take);
      addCurve(doll.pen, edge);
      fillShaded(doll.pen, creature.coat);
      drawGlow(doll.pen, {p.x - w * .35 * s, p.y - h * .75 * s}, 10 * s, 7 * s, fade(ivory, .8));
    });
  }
  void features() const {
    addEyes(doll, face, 21, dim(creature.coat, .2), creature.mood, moment.action == Action::Hit || moment.action == Action::Fall);
    doll.add(0, [*this] {
      Head head{doll.pen, doll.toScreen(face), 20 * doll.size, doll.turn};
      for (double side : {-.9, .9})
        drawGlow(doll.pen, onHead(head, doll.turn + side, -.42, .9), 5 * doll.size, 3.4 * doll.size, fade(vermilion, .4));
      // The mouth opens from 1.8 to 4 in height during an attack.
      addOval(doll.pen, onHead(head, doll.turn, -.5, .95), 2.6 * doll.size, (moment.action == Action::Attack ? 4 : 1.8) * doll.size);
      fillFlat(doll.pen, hex(0x8A3230));
    });
  }
  void cap() const {
    doll.add(0, [*this] {
      // The middle of the cap lies 6 below the top of the body, so that its lower edge covers that
      // top without a gap.
      Point p = doll.toScreen(low + Vec{0, h - 6, 0});
      double r = 38 * doll.size;
      addCurve(doll.pen, {{p.x - r, p.y + 2},
                          {p.x - r * .7, p.y - r * .7},
                          {p.x, p.y - r},
                          {p.x + r * .7, p.y - r * .7},
                          {p.x + r, p.y + 2},
                          {p.x, p.y + r * .26}});
      fillShaded(doll.pen, creature.second);
      for (Point spot : {Point{-.5, -.3}, {.05, -.62}, {.52, -.25}, {0, -.08}}) {
        addOval(doll.pen, {p.x + spot.x * r, p.y + spot.y * r}, r * .13, r * .1);
        fillFlat(doll.pen, ivory);
      }
    });
  }
  // The cap of a bracket fungus: shining, with rings like a tree and a pale edge.
  void shelves() const {
    doll.add(0, [*this] {
      Point p = doll.toScreen(low + Vec{0, h - 4, 0});
      auto shelf = [&](Point middle, double r) {
        struct Ring {
          double size;
          Colour colour;
        };
        // The rings go from the largest to the smallest, because each is painted over the one
        // before. In another order the large ones would hide the rest.
        for (const Ring& ring : {Ring{1, lighten(gold, .55)},
                                 {.88, creature.second},
                                 {.6, lighten(creature.second, .18)},
                                 {.34, mix(creature.second, gold, .5)}}) {
          // This `w` is the half width of the ring and hides the member of the same name.
          double w = r * ring.size;
          addCurve(doll.pen, {{middle.x - w, middle.y},
                              {middle.x - w * .7, middle.y - w * .5},
                              {middle.x, middle.y - w * .64},
                              {middle.x + w * .7, middle.y - w * .5},
                              {middle.x + w, middle.y},
                              {middle.x + w * .55, middle.y + w * .26},
                              {middle.x, middle.y + w * .1},
                              {middle.x - w * .55, middle.y + w * .26}});
          // An exact comparison works here, because the size is the literal 1 and not a computed
          // value. Only this outermost ring is shaded.
          if (ring.size == 1) fillShaded(doll.pen, ring.colour);
          else fillFlat(doll.pen, ring.colour);
        }
      };
      double s = doll.size;
      // The small upper shelf comes first, so that the large one covers its lower edge: the upper
      // one reaches down to about 15 above `p`, the large one up to about 24.
      shelf({p.x + 12 * s, p.y - 20 * s}, 20 * s);
      shelf({p.x, p.y}, 38 * s);
    });
  }
  void flames() const {
    // The flames start 4 below the top of the body. The middle one is the tallest, with its tip at
    // h + 22, while the one at -12 ends at h + 13.6.
    for (double x : {-12., 10., 0.})
      doll.addShape({low + Vec{x - 7, h - 4, 0}, low + Vec{x - 3 + wave * 2, h + 10, 0},
                     low + Vec{x + wave * 4, h + 22 - std::abs(x) * .7, 0}, low + Vec{x + 7, h - 4, 0}},
                    lighten(creature.coat, .4));
  }
};

}  // namespace

Doll::Ball addSpirit(Doll& doll, const Creature& creature, Moment moment) {
  Spirit spirit{.doll = doll, .creature = creature, .moment = moment};
  if (spirit.isFloating) spirit.flames();
  spirit.body();
  doll.group(8);
  // Eyes, cheeks and mouth are left out when the spirit is turned away, or they would show on its
  // back.
  if (std::cos(doll.turn) > 0) spirit.features();
  if (creature.crest == Crest::Cap) spirit.cap();
  if (creature.crest == Crest::Shelves) spirit.shelves();
  addCrest(doll, spirit.low + Vec{0, spirit.h - 12, 0}, 15, creature);
  doll.group();
  // The returned ball has a fixed radius of 22, whatever the creature's bulk.
  return {spirit.face, 22};
}

}  // namespace art
