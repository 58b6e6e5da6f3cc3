// Draws animals on four legs.
#include "pictures/world/creature.h"

namespace art {

namespace {

// A burning dragon has a fixed flame colour, other dragons and ring manes use the second colour,
// and for the rest a darker coat serves. The result also colours the flames on the back and the
// tuft of a tail.
Colour maneColour(const Creature& creature) {
  bool isDragon = creature.muzzle == Muzzle::Dragon;
  if (isDragon && creature.isBurning) return hex(0xF0903C);
  return isDragon || creature.mane == Mane::Ring ? creature.second : dim(creature.coat, .5);
}

// Holds one animal in one pose and adds it to the doll. The proportions are computed once, and the
// initial values use members declared above them, so their order must stay. x runs to the side, y
// up and z forwards. The doll and the creature are references and must outlive the Beast.
struct Beast {
  Doll& doll;
  const Creature& creature;
  Moment moment;
  double wave = std::sin(2 * pi * moment.t);
  double walk = moment.action == Action::Walk ? 1 : 0;
  double attackSwing = moment.attackSwing();
  double r = 15 * creature.bulk, half = 15 + 5 * creature.bulk;
  double high = 20 * creature.legs + r * .8 + wave * .7;
  // In an attack the chest rises and moves forwards while the rump stays, so the animal rears up.
  // The head is placed from the chest and follows.
  Vec rump{0, high, -half}, chest{0, high + 2 + attackSwing * 8, half + attackSwing * 8};
  bool isMouse = creature.bulk < .75;
  bool isHorse = creature.muzzle == Muzzle::Horse;  // horses have a small head on a long neck and hold the face downwards
  double headSize = isHorse ? 12 : 15 + 2 * creature.bulk;
  Vec head =
      chest + Vec{0, 10 + 12 * (creature.legs - .7) + attackSwing * 4 + r * .3, r * .5 + 8} + (isHorse ? Vec{0, 9, 5} : Vec{0, 0, 0});
  Colour mane = maneColour(creature);
  Colour pale = lighten(creature.coat, .6), marking = dim(creature.coat, .72);
  bool hasHooves = creature.legs > 1.2 || creature.muzzle == Muzzle::Ox || creature.muzzle == Muzzle::Pig;
  bool facesViewer = std::cos(doll.turn) > 0;
  bool eyesClosed = moment.action == Action::Hit || moment.action == Action::Fall;

  // Measures in head sizes from the middle of the head, so (0, 0, 1) lies one head size in front
  // of it.
  Vec onFace(double x, double y, double z) const { return head + Vec{x, y, z} * headSize; }

  void legs() const {
    // 0 and 1 are the front legs, 2 and 3 the hind legs, with side 1 before -1. Legs 1 and 2 swing
    // half a cycle later, so each front leg moves together with the hind leg of the other side.
    for (int i = 0; i < 4; ++i) {
      bool front = i < 2;
      double side = i % 2 ? -1 : 1;
      double step = std::sin(2 * pi * moment.t + (i == 1 || i == 2 ? pi : 0)) * 9 * walk;
      double reached = front ? attackSwing : 0;
      Vec top = (front ? chest : rump) + Vec{side * r * .5, -r * .25, 0};
      // A paw is lifted only while its step is positive: a step of 9 raises it by 3.6, a step of
      // -9 leaves it on the ground at 3.
      Vec paw{side * r * .58, std::max(0., step * .4) + 3 + reached * 12, top.z + step + reached * 10};
      Vec knee = (top + paw) * .5 + Vec{0, 0, front ? 1. : -4.};
      // The legs on one side of the body are darker and go into a lower group, so that the lighter
      // pair is drawn over them.
      double shaded = side * std::sin(doll.turn) > 0 ? .26 : .06;
      doll.group((shaded > .1 ? -60 : -30) + front);  // the legs are drawn first, so that the body covers their upper ends
      doll.addBentLimb({{top, r * .5}, {knee, r * .3}, {paw, r * .26}}, dim(creature.coat, shaded));
      if (creature.isBurning)
        for (const auto& [back, up, colour] : {std::tuple{13, 17, hex(0xE8743A)}, {9, 11, hex(0xFFD873)}})
          doll.addShape({paw + Vec{0, -2, 0}, paw + Vec{side * 2, up * .5, -back * .55},
                         paw + Vec{side * 4, static_cast<double>(up), static_cast<double>(-back)}, paw + Vec{side * 3, 0, -back * .8}},
                        colour);
      if (creature.marks == Marks::Tips) doll.addLimb((knee + paw) * .5, paw, r * .27, r * .27, dim(creature.coat, .55 + shaded));
      else doll.addLimb(paw, paw + Vec{0, -1, 3}, r * .29, r * .27, hasHooves ? walnut : lighten(creature.coat, .35));
    }
    doll.group();
  }

  void brush(Vec root, Vec middle, Vec tip) const {
    Colour colour = creature.legs > 1.2 ? mane : dim(creature.coat, .06);
    doll.addBentLimb({{root, 4.5}, {middle, 8.5}, {tip, 2}}, colour);
    if (creature.marks == Marks::Tips)
      doll.addBentLimb({{middle + (tip + middle * -1) * .45, 5.6}, {middle + (tip + middle * -1) * .6, 5}, {tip, 1.8}}, ivory);
  }
  void tail() const {
    Vec root = rump + Vec{0, r * .35, -r * .75};
    // The sway grows with x, so the root stays in place and the tip swings most.
    auto on = [&](double x, double y, double z) { return root + Vec{wave * x, y, z}; };
    // Seen from the front, the tail goes behind the body, which is in group 0; seen from behind,
    // it goes in front.
    doll.group(facesViewer ? -20 : 20);
    if (creature.tails > 1) {  // several tails form a fan, drawn from the outside to the middle
      for (int i = 0; i < creature.tails; ++i) {
        // i / 2 is an integer division, so the tails come in pairs, one to each side. With 9 tails
        // the angles are 1.35 and -1.35, then 1.01 and -1.01, down to 0 for the last, which stands
        // upright and is the longest.
        double angle = (i % 2 ? -1 : 1) * (1.35 - i / 2 * 2.7 / (creature.tails - 1));
        double length = 50 - 7 * std::abs(angle);
        Vec along{std::sin(angle), std::cos(angle), -.25};
        brush(root, root + along * (length * .62) + Vec{wave * 2, 0, 0}, root + along * length + Vec{wave * 4 + 4 * std::sin(angle), 0, 0});
      }
    } else if (creature.tail == Tail::Bushy) {
      double hangs = creature.legs > 1.2 ? -14 : 22;
      if (isHorse) hangs = -28;
      brush(root, on(3, 7 + hangs * .1, -12), on(6, hangs, -21));
    } else if (creature.tail == Tail::Stub) {
      doll.addBall(root + Vec{0, 2, -2}, r * .3, hasHooves ? ivory : lighten(creature.coat, .1));
    } else {
      bool tufted = creature.tail == Tail::Tuft;
      double thick = isMouse ? 1.4 : 2.6;
      if (tufted) thick = 1.8;
      Vec tip = tufted ? on(5, 9, -23) : on(6, 24, isMouse ? -20 : -8);
      doll.addBentLimb({{root, thick}, {on(2, 3, -9), thick}, {on(4, tufted ? 9 : 13, tufted ? -17 : -14), thick}, {tip, thick * .9}},
                       isMouse ? mix(creature.coat, rose, .7) : dim(creature.coat, .12));
      if (tufted) doll.addBentLimb({{tip, 2.6}, {tip + Vec{0, -3, -4}, 4.6}, {tip + Vec{wave, -9, -7}, 1}}, mane);
      else if (creature.marks != Marks::None) doll.addLimb(on(5, 19, -11), tip, thick, thick * .9, marking);
    }
    doll.group();
  }

  // Draws back, neck and head in one piece, so that there are no seams.
  void body() const {
    std::vector<Doll::Ball> trunk{{rump, r * .95},
                                  {(rump + chest) * .5 + Vec{0, r * .02, 0}, r * .96},
                                  {chest, r * 1.04},
                                  {head + Vec{0, -headSize * .25, -headSize * .3}, headSize * .78}};
    doll.group(0);
    doll.addBentLimb(trunk, creature.coat);
    // A second step paints belly and marks over the finished coat, clipped to the same trunk. It
    // captures copies of the Beast and the trunk, so it does not need this call to be still
    // running.
    doll.add(0, [*this, trunk] {
      cairo_save(doll.pen);
      for (size_t i = 1; i < trunk.size(); ++i)
        addStick(doll.pen, doll.toScreen(trunk[i - 1].at), doll.toScreen(trunk[i].at), trunk[i - 1].r * doll.size, trunk[i].r * doll.size);
      // The sticks overlap at the joints; by the even-odd rule those parts would fall out of the
      // clip.
      cairo_set_fill_rule(doll.pen, CAIRO_FILL_RULE_WINDING);
      cairo_clip(doll.pen);
      if (facesViewer)
        drawGlow(doll.pen, doll.toScreen(chest + Vec{0, -r * .5, r * .55}), r * doll.size, r * .75 * doll.size,
                 fade(pale, .55));  // belly and chest
      marks();
      cairo_restore(doll.pen);
    });
    doll.group();
  }
  // Returns a point on the visible flank. `along` runs from -1 at the rump to 1 at the chest, `up` from 0 at the side to 1 at the back.
  Point flank(double along, double up) const {
    // With r = 15, up = 0 gives x = -15 at the height of the body's middle, .5 gives x = -10.6 and
    // a point 10.6 higher, and 1 gives the ridge of the back. Callers may go past these ranges, as
    // body clips what lies outside the trunk.
    return doll.toScreen({-r * std::cos(up * pi / 2), high + r * std::sin(up * pi / 2), half * along});
  }
  void spot(Point at, double rx, double ry, Colour colour) const {
    addOval(doll.pen, at, rx * doll.size, ry * doll.size);
    fillFlat(doll.pen, colour);
  }
  void marks() const {
    switch (creature.marks) {
      case Marks::Stripes:
        // Gives six stripes, at -1.25, -.89 and so on up to .55, each curving from beyond the back
        // down the flank.
        for (double at = -1.25; at < .9; at += .36) {
          addCurve(doll.pen, {flank(at, 1.1), flank(at + .14, .6), flank(at + .05, .05)}, false);
          strokePath(doll.pen, marking, 3.4 * doll.size);
        }
        break;
      case Marks::Spots:
        for (int i = 0; i < 15; ++i) {
          // Five columns of three spots: i = 4 is the second spot of the second column, at -.55
          // along and .55 up. Each row is shifted by .2, so that no straight grid shows.
          Point at = flank(-1.25 + i / 3 * .5 + i % 3 * .2, 1 - i % 3 * .45);
          if (hasHooves) {
            spot(at, 1.9, 1.7, creature.second);
            continue;
          }
          spot(at, 3.7, 3, marking);
          spot(at, 1.4, 1.1, creature.coat);
        }
        break;
      case Marks::Patches:
        spot(flank(-1.1, .8), r * .62, r * .5, creature.second);
        spot(flank(.1, .95), r * .55, r * .42, hex(0x5A4A48));
        spot(flank(.7, .1), r * .4, r * .36, creature.second);
        break;
      case Marks::Scales:
        for (int i = 0; i < 21; ++i) {
          Point at = flank(-1.2 + i / 3 * .33 + i % 3 * .16, .9 - i % 3 * .36);
          // Without a new path, cairo_arc would add a line from the last point to this arc. From
          // .2 to pi - .2 it draws the lower half of a circle, open at the top.
          cairo_new_path(doll.pen);
          cairo_arc(doll.pen, at.x, at.y, 3.6 * doll.size, .2, pi - .2);
          strokePath(doll.pen, fade(mix(creature.second, lighten(creature.coat, .5), .4), .85), 1.2 * doll.size);
        }
        break;
      default: break;
    }
  }

  void flames() const {
    for (int i = 0; i < 6; ++i) {
      Vec root{0, high + r * .8 + i * .4, half * (-.95 + i * .36)};
      doll.addShape({root + Vec{0, 0, 6}, root + Vec{0, 9, 1}, root + Vec{0, 14, -9}, root + Vec{0, 4, -7}}, mane, -6);
    }
  }

  void ears() const {
    for (double side : {-1., 1.}) {
      Vec ear = onFace(side * .62, .68, 0) + Vec{0, 0, -2};
      Colour back = dim(creature.coat, .12), inner = mix(creature.coat, rose, .6);
      auto leafShaped = [&](Vec tip, double wide) {
        Vec middle = (ear + tip) * .5;
        doll.addShape({ear, middle + Vec{side * wide * .3, wide, 0}, tip, middle + Vec{side * -wide * .3, -wide, 0}}, back);
        if (facesViewer)
          doll.addShape({ear, middle + Vec{0, wide * .5, 1}, ear + (tip + ear * -1) * .85, middle + Vec{0, -wide * .5, 1}}, inner);
      };
      switch (creature.ears) {
        case Ears::Round: {
          double size = headSize * (creature.bulk < .9 ? .62 : .36);
          // Large ears move up and outwards by what they exceed .36 of the head: a head of 16 with
          // bulk below .9 has ears of 9.9, moved by 4.2. Otherwise the shift is 0.
          Vec at = ear + Vec{side, 1, 0} * (size - headSize * .36);
          doll.addBall(at, size, back);
          if (facesViewer) doll.addBall(at + Vec{0, -1, 2}, size * .6, inner);
          break;
        }
        case Ears::Long:
          doll.addBentLimb({{ear, 3.5}, {ear + Vec{side * 3, 14, -2}, 4.6}, {ear + Vec{side * 5, 27, -4}, 2.2}}, back);
          if (facesViewer) doll.addLimb(ear + Vec{side * 1.4, 7, 0}, ear + Vec{side * 4, 22, -2}, 2, 1.6, inner);
          break;
        case Ears::Drooping: leafShaped(ear + Vec{side * headSize * .95, -headSize * .12, -2}, 4); break;
        case Ears::Pointed: {
          double tall = headSize * (creature.bulk < .9 ? 1.1 : .85);
          doll.addShape({ear + Vec{-5, -3, 0}, ear + Vec{side * 4, tall, 0}, ear + Vec{6, -3, 0}}, back, 0, false);
          if (facesViewer)
            doll.addShape({ear + Vec{-2, -1, 1}, ear + Vec{side * 3.4, tall * .65, 1}, ear + Vec{3, -1, 1}}, inner, 0, false);
        }
      }
    }
  }

  void horseFace() const {
    Vec mouth = head + Vec{0, -12, 19};
    doll.addBentLimb({{head, headSize}, {head + Vec{0, -7, 11}, 8.5}, {mouth, 7.5}}, creature.coat);
    doll.addBall(mouth + Vec{0, -.5, 1}, 7, lighten(creature.coat, .45));
    if (!facesViewer) return;
    nostrils(mouth + Vec{0, 1, 5.5}, 3.2, 1.2);
    doll.addStrip({head + Vec{0, 6, 10}, head + Vec{0, -1, 15}, mouth + Vec{0, 6, 2}}, ivory, 3);  // the white stripe on a horse's face
    doll.addBentLimb({{head + Vec{0, 12, 0}, 4}, {head + Vec{0, 10, 7}, 3.5}, {head + Vec{0, 6, 11}, 1.2}}, mane);
    addEyes(doll, head + Vec{0, 2, -2}, headSize * 1.04, walnut, creature.mood, eyesClosed);
  }
  void nostrils(Vec middle, double apart, double size) const {
    for (double side : {-1., 1.}) doll.addBall(middle + Vec{side * apart, 0, 0}, size, dim(creature.coat, .75));
  }
  void whiskers(double y) const {
    for (double side : {-1., 1.})
      for (double up : {.16, -.06})
        doll.addStrip({onFace(side * .42, y, .95), onFace(side * .9, y + up * .6, .75), onFace(side * 1.35, y + up * 1.6, .5)},
                      fade(dim(creature.coat, .6), .8), 1.1);
  }
  // Patches and stripes come before the eyes, so that the eyes lie on top. A cat places its own
  // eyes, lower at .14, and returns; the other muzzles break to reach the common addEyes at the
  // end.
  void face() const {
    switch (creature.muzzle) {
      case Muzzle::Cat:
        if (creature.marks == Marks::Patches) doll.addBall(onFace(-.42, .34, .72), headSize * .42, creature.second, .9);
        if (creature.marks == Marks::Stripes)
          for (double up : {.52, .7, .86}) doll.addStrip({onFace(-.3 + up * .12, up, .75), onFace(.3 - up * .12, up, .75)}, marking, 1.8);
        addEyes(doll, onFace(0, .14, 0), headSize * 1.04, gold, creature.mood, eyesClosed);
        for (double side : {-1., 1.}) doll.addBall(onFace(side * .22, -.46, .84), headSize * .3, pale, .86);
        doll.addShape({onFace(-.15, -.26, 1.08), onFace(.15, -.26, 1.08), onFace(0, -.42, 1.12)},
                      mix(rose, creature.bulk > 1 ? walnut : rose, .6));
        if (creature.bulk < 1) whiskers(-.42);
        return;
      case Muzzle::Pig:
        doll.addLimb(onFace(0, -.35, .5), onFace(0, -.38, 1.12), headSize * .5, headSize * .42, lighten(creature.coat, .18));
        doll.addBall(onFace(0, -.36, 1.3), headSize * .38, mix(creature.coat, rose, .6), .95);
        nostrils(onFace(0, -.36, 1.5), headSize * .15, headSize * .09);
        break;
      case Muzzle::Ox:
        doll.addLimb(onFace(0, -.3, .5), onFace(0, -.5, 1), headSize * .62, headSize * .56, lighten(creature.coat, .5));
        nostrils(onFace(0, -.44, 1.42), headSize * .24, headSize * .1);
        break;
      case Muzzle::Dragon:
        doll.addLimb(onFace(0, -.3, .5), onFace(0, -.42, 1.2), headSize * .6, headSize * .48, lighten(creature.coat, .3));
        nostrils(onFace(0, -.2, 1.6), headSize * .2, headSize * .09);
        for (double side : {-1., 1.})
          doll.addStrip({onFace(side * .4, -.5, 1.3), onFace(side * 1, -.4, 1.5), onFace(side * 1.4, -.9 + wave * .1, 1.3)},
                        creature.second, 2);
        break;
      default: {
        // The nose moves forwards with the snout: 0 puts it .72 head sizes ahead of the middle, 1
        // puts it 1.06 ahead.
        Vec nose = onFace(0, -.42, .72 + .34 * creature.snout);
        if (creature.marks == Marks::Tips)
          for (double side : {-1., 1.}) doll.addBall(onFace(side * .4, -.45, .62), headSize * .42, lighten(creature.coat, .85), .8);
        double slim = creature.snout > 1 ? .85 : 1;
        doll.addLimb(onFace(0, -.4, .45), nose, headSize * .56 * slim, headSize * (isMouse ? .2 : .4 * slim), lighten(creature.coat, .5));
        doll.addBall(nose + Vec{0, 2.4, headSize * (isMouse ? .14 : .3)}, headSize * .18, isMouse ? mix(rose, vermilion, .3) : ink, .8);
        if (isMouse) whiskers(-.45);
      }
    }
    addEyes(doll, onFace(0, .2, 0), headSize * 1.04, gold, creature.mood, eyesClosed);
  }

  void ringOfMane(double reach, Colour colour) const {
    doll.add(0, [*this, reach, colour] {
      Point middle = doll.toScreen(onFace(0, -.1, -.25));
      std::vector<Point> edge;
      for (int i = 0; i < 22; ++i) {
        double out = headSize * doll.size * (i % 2 ? reach : reach * .78);
        // Adding reach turns each ring a little: the rings of 1.8 and 1.4 differ by .4 of a step,
        // about 6.5 degrees, so their points do not line up.
        double angle = 2 * pi * (i + reach) / 22;
        edge.push_back({middle.x + out * std::cos(angle), middle.y + out * std::sin(angle) * 1.04});
      }
      addCurve(doll.pen, edge);
      fillShaded(doll.pen, colour);
    });
  }
  void front() const {
    bool ring = creature.mane == Mane::Ring;
    double depthFromBehind = ring ? 2 : -24;
    // From the front, the head covers the body at 0. From behind, a ring mane stays just above the
    // body at 2 and below the tail at 20, and other heads go behind the body.
    doll.group(facesViewer ? 24 : depthFromBehind);
    Vec nape = isHorse ? head + Vec{0, -3, -17} : head + Vec{0, 0, -headSize};
    if (creature.mane == Mane::Neck)
      doll.addBentLimb({{head + Vec{0, headSize * .9, -3}, 5}, {nape, 7}, {chest + Vec{0, r * .85, -8}, 4}}, mane);
    // Seen from the front, the mane is added before the head so that the face covers its middle;
    // from behind it comes after the head and hides it.
    if (ring && facesViewer) {
      ringOfMane(1.8, mane);
      ringOfMane(1.4, mix(mane, creature.coat, .35));
    }
    ears();
    if (isHorse) horseFace();
    else doll.addBall(head, headSize, creature.coat, .96);
    if (ring && !facesViewer) ringOfMane(1.5, mane);
    if (facesViewer && !isHorse) face();
    addCrest(doll, head, headSize, creature);
    doll.group();
  }
};

}  // namespace

// The parts set their own groups, so depth does not follow from the order of these calls alone.
// Flames on the back depend on the dragon's muzzle, whether the creature is burning or not. The
// returned ball gives the middle and the size of the head in this pose.
Doll::Ball addBeast(Doll& doll, const Creature& creature, Moment moment) {
  Beast beast{.doll = doll, .creature = creature, .moment = moment};
  beast.legs();
  beast.tail();
  if (creature.muzzle == Muzzle::Dragon) beast.flames();
  beast.body();
  beast.front();
  return {beast.head, beast.headSize};
}

}  // namespace art
