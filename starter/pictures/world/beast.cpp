// Draws animals on four legs.
#include "pictures/world/creature.h"

namespace art {

namespace {

// Holds the measures of one creature at one moment, so that all parts agree on where rump, chest
// and head are. The initialisers build on each other in the order of declaration: head needs chest
// and headSize, and chest needs high and half. Moving a field above one that it reads would use a
// value that is not set yet. Copies of a Beast still refer to the same doll and creature, so both
// must outlive the drawing.
struct Beast {
  Doll& d;
  const Creature& c;
  Moment m;
  // A blow swells and ebbs within one action: 0 at t = 0, 1 at t = .5 and 0 again at t = 1.
  // Outside an attack or a walk the factors are 0, so the terms that use them vanish.
  double wave = std::sin(2 * pi * m.t), walk = m.action == Action::Walk ? 1 : 0, blow = m.action == Action::Attack ? std::sin(pi * m.t) : 0;
  // With bulk 1 and legs 1 at t = 0 this gives r = 15, half = 20 and high = 32.
  double r = 15 * c.bulk, half = 15 + 5 * c.bulk, high = 20 * c.legs + r * .8 + wave * .7;
  Vec rump{0, high, -half}, chest{0, high + 2 + blow * 8, half + blow * 8};
  bool mouse = c.bulk < .75;
  bool steed = c.muzzle == Muzzle::Horse;  // horses have a small head on a long neck and hold the face downwards
  double headSize = steed ? 12 : 15 + 2 * c.bulk;
  // The head hangs on the chest, so a blow lifts it by 8 through the chest and 4 of its own.
  Vec head = chest + Vec{0, 10 + 12 * (c.legs - .7) + blow * 4 + r * .3, r * .5 + 8} + (steed ? Vec{0, 9, 5} : Vec{0, 0, 0});
  // The order of the tests matters: a blazing dragon takes orange before the second test would
  // give it the second colour.
  Colour mane = c.muzzle == Muzzle::Dragon && c.blazing              ? hex(0xF0903C)
                : c.muzzle == Muzzle::Dragon || c.mane == Mane::Ring ? c.second
                                                                     : dim(c.coat, .5),
         pale = light(c.coat, .6), marking = dim(c.coat, .72);
  // `towards` tells whether the animal looks at the viewer. It decides whether the face is drawn
  // and on which side of the body head and tail are layered.
  bool hooved = c.legs > 1.2 || c.muzzle == Muzzle::Ox || c.muzzle == Muzzle::Pig, towards = std::cos(d.turn) > 0;
  bool shut = m.action == Action::Hit || m.action == Action::Fall;

  // Coordinates are counted in radii of the head from its middle, so a face fits a head of
  // whatever size; z = 1 lies on the front.
  Vec onFace(double x, double y, double z) const { return head + Vec{x, y, z} * headSize; }

  void legs() const {
    for (int i = 0; i < 4; ++i) {
      const bool front = i < 2;
      // Legs 1 and 2 run half a turn behind 0 and 3, so diagonal pairs move together as in a trot.
      const double side = i % 2 ? -1 : 1, step = std::sin(2 * pi * m.t + (i == 1 || i == 2 ? pi : 0)) * 9 * walk,
                   reached = front ? blow : 0;
      const Vec top = (front ? chest : rump) + Vec{side * r * .5, -r * .25, 0};
      // A paw rises only while it swings forward, by at most 3.6, and never sinks below 3. A blow
      // lifts the front paws by up to 12 and brings them 10 forward.
      const Vec paw{side * r * .58, std::max(0., step * .4) + 3 + reached * 12, top.z + step + reached * 10};
      // Front knees bend slightly forward and hind ones back.
      const Vec knee = (top + paw) * .5 + Vec{0, 0, front ? 1. : -4.};
      // The pair on the far side is darker, and that same value sends it to group -60, behind the
      // near pair at -30.
      const double shaded = side * std::sin(d.turn) > 0 ? .26 : .06;
      d.group((shaded > .1 ? -60 : -30) + front);  // the legs are drawn first, so that the body covers their upper ends
      d.limbs({{top, r * .5}, {knee, r * .3}, {paw, r * .26}}, dim(c.coat, shaded));
      if (c.blazing)
        for (const auto& [back, up, colour] : {std::tuple{13, 17, hex(0xE8743A)}, {9, 11, hex(0xFFD873)}})
          d.shape({paw + Vec{0, -2, 0}, paw + Vec{side * 2, up * .5, -back * .55}, paw + Vec{side * 4, double(up), double(-back)},
                   paw + Vec{side * 3, 0, -back * .8}},
                  colour);
      // Dark tips cover the lower half of the shin in place of a separate paw or hoof.
      if (c.marks == Marks::Tips) d.limb((knee + paw) * .5, paw, r * .27, r * .27, dim(c.coat, .55 + shaded));
      else d.limb(paw, paw + Vec{0, -1, 3}, r * .29, r * .27, hooved ? walnut : light(c.coat, .35));
    }
    d.group();
  }

  void brush(Vec root, Vec middle, Vec tip) const {
    const Colour colour = c.legs > 1.2 ? mane : dim(c.coat, .06);
    d.limbs({{root, 4.5}, {middle, 8.5}, {tip, 2}}, colour);
    if (c.marks == Marks::Tips)
      d.limbs({{middle + (tip + middle * -1) * .45, 5.6}, {middle + (tip + middle * -1) * .6, 5}, {tip, 1.8}}, ivory);
  }
  void tail() const {
    const Vec root = rump + Vec{0, r * .35, -r * .75};
    const auto on = [&](double x, double y, double z) { return root + Vec{wave * x, y, z}; };
    // Seen from the front the tail belongs behind the body, which is group 0; seen from behind it
    // lies over it.
    d.group(towards ? -20 : 20);
    if (c.tails > 1) {  // several tails form a fan, drawn from the outside to the middle
      for (int i = 0; i < c.tails; ++i) {
        // Pairs of tails close in from both sides. With nine tails the angles are 1.35, -1.35,
        // 1.01, -1.01 and so on down to 0, so an odd number ends with one upright tail of the full
        // length 50. The test for more than one tail also keeps the divisor from being 0.
        const double angle = (i % 2 ? -1 : 1) * (1.35 - i / 2 * 2.7 / (c.tails - 1)), length = 50 - 7 * std::abs(angle);
        const Vec along{std::sin(angle), std::cos(angle), -.25};
        brush(root, root + along * (length * .62) + Vec{wave * 2, 0, 0}, root + along * length + Vec{wave * 4 + 4 * std::sin(angle), 0, 0});
      }
    } else if (c.tail == Tail::Bushy) {
      // Negative values let the tail hang down, as on horses and other long-legged animals; the
      // rest carry it raised.
      const double hangs = steed ? -28 : c.legs > 1.2 ? -14 : 22;
      brush(root, on(3, 7 + hangs * .1, -12), on(6, hangs, -21));
    } else if (c.tail == Tail::Stub) {
      d.ball(root + Vec{0, 2, -2}, r * .3, hooved ? ivory : light(c.coat, .1));
    } else {
      const bool tufted = c.tail == Tail::Tuft;
      const double thick = tufted ? 1.8 : mouse ? 1.4 : 2.6;
      const Vec tip = tufted ? on(5, 9, -23) : on(6, 24, mouse ? -20 : -8);
      d.limbs({{root, thick}, {on(2, 3, -9), thick}, {on(4, tufted ? 9 : 13, tufted ? -17 : -14), thick}, {tip, thick * .9}},
              mouse ? mix(c.coat, rose, .7) : dim(c.coat, .12));
      if (tufted) d.limbs({{tip, 2.6}, {tip + Vec{0, -3, -4}, 4.6}, {tip + Vec{wave, -9, -7}, 1}}, mane);
      else if (c.marks != Marks::None) d.limb(on(5, 19, -11), tip, thick, thick * .9, marking);
    }
    d.group();
  }

  // Draws back, neck and head in one piece, so that there are no seams.
  void body() const {
    // The same knots give the coat and, below, the clip for its pattern, so a change here moves
    // both together.
    const std::vector<Doll::Knot> trunk{{rump, r * .95},
                                        {(rump + chest) * .5 + Vec{0, r * .02, 0}, r * .96},
                                        {chest, r * 1.04},
                                        {head + Vec{0, -headSize * .25, -headSize * .3}, headSize * .78}};
    d.group(0);
    d.limbs(trunk, c.coat);
    // The drawing step keeps copies of the Beast and of the local trunk, so it does not depend on
    // this call still running.
    d.add(0, [*this, trunk] {
      cairo_save(d.pen);
      // The sticks overlap at the knots. The winding rule turns them into one area; with the
      // even-odd rule the overlaps would become holes in the pattern.
      for (size_t i = 1; i < trunk.size(); ++i)
        stick(d.pen, d.at(trunk[i - 1].at), d.at(trunk[i].at), trunk[i - 1].r * d.size, trunk[i].r * d.size);
      cairo_set_fill_rule(d.pen, CAIRO_FILL_RULE_WINDING);
      cairo_clip(d.pen);
      if (towards) glow(d.pen, d.at(chest + Vec{0, -r * .5, r * .55}), r * d.size, r * .75 * d.size, fade(pale, .55));  // belly and chest
      marks();
      // Ends the clip and the fill rule, which would otherwise apply to whatever is drawn next.
      cairo_restore(d.pen);
    });
    d.group();
  }
  // Returns a point on the visible flank. `along` runs from -1 at the rump to 1 at the chest, `up` from 0 at the side to 1 at the back.
  Point flank(double along, double up) const { return d.at({-r * std::cos(up * pi / 2), high + r * std::sin(up * pi / 2), half * along}); }
  // `at` is already a point on the screen, as flank returns it; only the radii are still in the
  // doll's units.
  void spot(Point at, double rx, double ry, Colour colour) const {
    oval(d.pen, at, rx * d.size, ry * d.size);
    flat(d.pen, colour);
  }
  void marks() const {
    switch (c.marks) {
      case Marks::Stripes:
        // Six stripes from -1.25 to .55. The first starts behind the rump to cover the haunch, and
        // the clip cuts off what sticks out.
        for (double at = -1.25; at < .9; at += .36) {
          curve(d.pen, {flank(at, 1.1), flank(at + .14, .6), flank(at + .05, .05)}, false);
          stroke(d.pen, marking, 3.4 * d.size);
        }
        break;
      case Marks::Spots:
        for (int i = 0; i < 15; ++i) {
          // Five slanting rows of three, where i / 3 is the row and i % 3 the place in it. Spot 4
          // lies at -.55 along and .55 up.
          const Point at = flank(-1.25 + i / 3 * .5 + i % 3 * .2, 1 - i % 3 * .45);
          if (hooved) spot(at, 1.9, 1.7, c.second);
          else spot(at, 3.7, 3, marking), spot(at, 1.4, 1.1, c.coat);
        }
        break;
      case Marks::Patches:
        spot(flank(-1.1, .8), r * .62, r * .5, c.second);
        spot(flank(.1, .95), r * .55, r * .42, hex(0x5A4A48));
        spot(flank(.7, .1), r * .4, r * .36, c.second);
        break;
      case Marks::Scales:
        for (int i = 0; i < 21; ++i) {
          // Seven rows of three, laid out like the spots but closer together.
          const Point at = flank(-1.2 + i / 3 * .33 + i % 3 * .16, .9 - i % 3 * .36);
          cairo_new_path(d.pen);
          cairo_arc(d.pen, at.x, at.y, 3.6 * d.size, .2, pi - .2);
          stroke(d.pen, fade(mix(c.second, light(c.coat, .5), .4), .85), 1.2 * d.size);
        }
        break;
      default: break;
    }
  }

  void flames() const {
    for (int i = 0; i < 6; ++i) {
      // The roots run from -.95 to .85 of the half length, and the tips lean towards the tail.
      const Vec root{0, high + r * .8 + i * .4, half * (-.95 + i * .36)};
      d.shape({root + Vec{0, 0, 6}, root + Vec{0, 9, 1}, root + Vec{0, 14, -9}, root + Vec{0, 4, -7}}, mane, -6);
    }
  }

  void ears() const {
    for (const double side : {-1., 1.}) {
      const Vec ear = onFace(side * .62, .68, 0) + Vec{0, 0, -2};
      const Colour back = dim(c.coat, .12), inner = mix(c.coat, rose, .6);
      const auto leafShaped = [&](Vec tip, double wide) {
        const Vec middle = (ear + tip) * .5;
        d.shape({ear, middle + Vec{side * wide * .3, wide, 0}, tip, middle + Vec{side * -wide * .3, -wide, 0}}, back);
        if (towards) d.shape({ear, middle + Vec{0, wide * .5, 1}, ear + (tip + ear * -1) * .85, middle + Vec{0, -wide * .5, 1}}, inner);
      };
      switch (c.ears) {
        case Ears::Round: {
          const double size = headSize * (c.bulk < .9 ? .62 : .36);
          // Big ears move outwards by what they exceed the usual size. At bulk .5 the head is 16,
          // the ear 9.92 instead of 5.76, and its middle shifts by 4.16; ears of the usual size
          // stay where they are.
          const Vec at = ear + Vec{side, 1, 0} * (size - headSize * .36);
          d.ball(at, size, back);
          if (towards) d.ball(at + Vec{0, -1, 2}, size * .6, inner);
          break;
        }
        case Ears::Long:
          d.limbs({{ear, 3.5}, {ear + Vec{side * 3, 14, -2}, 4.6}, {ear + Vec{side * 5, 27, -4}, 2.2}}, back);
          if (towards) d.limb(ear + Vec{side * 1.4, 7, 0}, ear + Vec{side * 4, 22, -2}, 2, 1.6, inner);
          break;
        case Ears::Drooping: leafShaped(ear + Vec{side * headSize * .95, -headSize * .12, -2}, 4); break;
        case Ears::Pointed: {
          // Small animals get taller ears in proportion to the head.
          const double tall = headSize * (c.bulk < .9 ? 1.1 : .85);
          d.shape({ear + Vec{-5, -3, 0}, ear + Vec{side * 4, tall, 0}, ear + Vec{6, -3, 0}}, back, 0, false);
          if (towards) d.shape({ear + Vec{-2, -1, 1}, ear + Vec{side * 3.4, tall * .65, 1}, ear + Vec{3, -1, 1}}, inner, 0, false);
        }
      }
    }
  }

  void horseFace() const {
    const Vec mouth = head + Vec{0, -12, 19};
    d.limbs({{head, headSize}, {head + Vec{0, -7, 11}, 8.5}, {mouth, 7.5}}, c.coat);
    d.ball(mouth + Vec{0, -.5, 1}, 7, light(c.coat, .45));
    // What follows lies on the front of the head and would show through from behind.
    if (!towards) return;
    nostrils(mouth + Vec{0, 1, 5.5}, 3.2, 1.2);
    d.strip({head + Vec{0, 6, 10}, head + Vec{0, -1, 15}, mouth + Vec{0, 6, 2}}, ivory, 3);  // the white stripe on a horse's face
    d.limbs({{head + Vec{0, 12, 0}, 4}, {head + Vec{0, 10, 7}, 3.5}, {head + Vec{0, 6, 11}, 1.2}}, mane);
    addEyes(d, head + Vec{0, 2, -2}, headSize * 1.04, walnut, shut);
  }
  void nostrils(Vec middle, double apart, double size) const {
    for (const double side : {-1., 1.}) d.ball(middle + Vec{side * apart, 0, 0}, size, dim(c.coat, .75));
  }
  void whiskers(double y) const {
    for (const double side : {-1., 1.})
      for (const double up : {.16, -.06})
        d.strip({onFace(side * .42, y, .95), onFace(side * .9, y + up * .6, .75), onFace(side * 1.35, y + up * 1.6, .5)},
                fade(dim(c.coat, .6), .8), 1.1);
  }
  void face() const {
    switch (c.muzzle) {
      case Muzzle::Cat:
        // The patch has to come before the eyes, or it would cover one of them.
        if (c.marks == Marks::Patches) d.ball(onFace(-.42, .34, .72), headSize * .42, c.second, .9);
        if (c.marks == Marks::Stripes)
          for (const double up : {.52, .7, .86}) d.strip({onFace(-.3 + up * .12, up, .75), onFace(.3 - up * .12, up, .75)}, marking, 1.8);
        addEyes(d, onFace(0, .14, 0), headSize * 1.04, gold, shut);
        for (const double side : {-1., 1.}) d.ball(onFace(side * .22, -.46, .84), headSize * .3, pale, .86);
        d.shape({onFace(-.15, -.26, 1.08), onFace(.15, -.26, 1.08), onFace(0, -.42, 1.12)}, mix(rose, c.bulk > 1 ? walnut : rose, .6));
        if (c.bulk < 1) whiskers(-.42);
        // Cats have placed their eyes already, lower and before the cheeks, so they must not reach
        // the shared eyes at the end.
        return;
      case Muzzle::Pig:
        d.limb(onFace(0, -.35, .5), onFace(0, -.38, 1.12), headSize * .5, headSize * .42, light(c.coat, .18));
        d.ball(onFace(0, -.36, 1.3), headSize * .38, mix(c.coat, rose, .6), .95);
        nostrils(onFace(0, -.36, 1.5), headSize * .15, headSize * .09);
        break;
      case Muzzle::Ox:
        d.limb(onFace(0, -.3, .5), onFace(0, -.5, 1), headSize * .62, headSize * .56, light(c.coat, .5));
        nostrils(onFace(0, -.44, 1.42), headSize * .24, headSize * .1);
        break;
      case Muzzle::Dragon:
        d.limb(onFace(0, -.3, .5), onFace(0, -.42, 1.2), headSize * .6, headSize * .48, light(c.coat, .3));
        nostrils(onFace(0, -.2, 1.6), headSize * .2, headSize * .09);
        for (const double side : {-1., 1.})
          d.strip({onFace(side * .4, -.5, 1.3), onFace(side * 1, -.4, 1.5), onFace(side * 1.4, -.9 + wave * .1, 1.3)}, c.second, 2);
        break;
      default: {
        // A longer snout pushes the nose forward: with snout 1 it lies at 1.06 radii, just outside
        // the head.
        const Vec nose = onFace(0, -.42, .72 + .34 * c.snout);
        if (c.marks == Marks::Tips)
          for (const double side : {-1., 1.}) d.ball(onFace(side * .4, -.45, .62), headSize * .42, light(c.coat, .85), .8);
        const double slim = c.snout > 1 ? .85 : 1;
        d.limb(onFace(0, -.4, .45), nose, headSize * .56 * slim, headSize * (mouse ? .2 : .4 * slim), light(c.coat, .5));
        d.ball(nose + Vec{0, 2.4, headSize * (mouse ? .14 : .3)}, headSize * .18, mouse ? mix(rose, vermilion, .3) : ink, .8);
        if (mouse) whiskers(-.45);
      }
    }
    // Shared by all muzzles that leave the switch with a break.
    addEyes(d, onFace(0, .2, 0), headSize * 1.04, gold, shut);
  }

  void ringOfMane(double reach, Colour colour) const {
    d.add(0, [*this, reach, colour] {
      const Point middle = d.at(onFace(0, -.1, -.25));
      std::vector<Point> edge;
      for (int i = 0; i < 22; ++i) {
        // Points alternate between the full reach and .78 of it, which makes the locks. Adding
        // `reach` to the angle turns the rings at 1.8 and 1.4 by about 6.5 degrees against each
        // other, so their locks do not line up.
        const double out = headSize * d.size * (i % 2 ? reach : reach * .78), angle = 2 * pi * (i + reach) / 22;
        edge.push_back({middle.x + out * std::cos(angle), middle.y + out * std::sin(angle) * 1.04});
      }
      curve(d.pen, edge);
      solid(d.pen, colour);
    });
  }
  void front() const {
    const bool ring = c.mane == Mane::Ring;
    // From behind the head goes below the body, except that a ring of mane stays just above it to
    // hide the neck.
    d.group(towards ? 24 : ring ? 2 : -24);
    const Vec nape = steed ? head + Vec{0, -3, -17} : head + Vec{0, 0, -headSize};
    if (c.mane == Mane::Neck) d.limbs({{head + Vec{0, headSize * .9, -3}, 5}, {nape, 7}, {chest + Vec{0, r * .85, -8}, 4}}, mane);
    if (ring && towards) ringOfMane(1.8, mane), ringOfMane(1.4, mix(mane, c.coat, .35));
    ears();
    if (steed) horseFace();
    else d.ball(head, headSize, c.coat, .96);
    // From behind, the mane comes after the head and covers it; from the front it was drawn
    // before, so that the face stays free.
    if (ring && !towards) ringOfMane(1.5, mane);
    if (towards && !steed) face();
    addCrest(d, head, headSize, c);
    d.group();
  }
};

}  // namespace

// The parts may be added in this order although legs and tail can lie behind the body, because
// their groups decide the layering. The result is the middle and radius of the head, taken from
// the same measures that the drawing used.
Doll::Knot addBeast(Doll& doll, const Creature& creature, Moment moment) {
  const Beast beast{.d = doll, .c = creature, .m = moment};
  beast.legs();
  beast.tail();
  if (creature.muzzle == Muzzle::Dragon) beast.flames();
  beast.body();
  beast.front();
  return {beast.head, beast.headSize};
}

}  // namespace art
