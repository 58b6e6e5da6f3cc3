// Draws stone giants and walking trees.
#include <array>

#include "pictures/world/creature.h"
#include "pictures/world/head.h"

namespace art {

// A rough stone with a lit and a dark side. `salt` varies its shape.
static void boulder(Doll& d, Vec middle, double r, double high, Colour colour, int salt, double nearer = 0) {
  // The drawing captures the values by copy and the doll by reference, so it can run after this
  // function has returned, as long as the doll still exists.
  d.add(d.depth(middle) + nearer, [=, &d] {
    constexpr int corners = 9;
    const Point at = d.at(middle);
    std::vector<Point> edge;
    for (int i = 0; i < corners; ++i) {
      // Corners lie 40 degrees apart and shift by at most 16, so they stay in order around the
      // stone. The chance depends on corner and salt alone, which keeps the shape the same from
      // frame to frame.
      const double angle = 2 * pi * (i + .4 * chance(i, salt)) / corners, out = r * d.size * (.9 + .2 * chance(i, salt, 1));
      edge.push_back({at.x + out * std::cos(angle), at.y + out * std::sin(angle) * high});
    }
    polygon(d.pen, edge);
    solid(d.pen, colour);
    // Both facets meet at this ridge, a little up and left of the middle. As y grows downwards,
    // corners 4 to 6 face the light at the upper left and corners 0 to 2 the shadow at the lower
    // right.
    const Point ridge{at.x - r * .12 * d.size, at.y - r * .2 * high * d.size};
    polygon(d.pen, {edge[4], edge[5], edge[6], ridge});
    flat(d.pen, fade(light(colour, .6), .4));
    polygon(d.pen, {edge[0], edge[1], edge[2], ridge});
    flat(d.pen, fade(dim(colour, .6), .3));
  });
}

// `blow` from 0 to 1 lifts the fist from 44 below the shoulder to 26 above it and pushes it 22
// forward. The near arm's group, 22, fits between the trunk at 1 and the head at 30; the far
// arm's, -16, between the legs and the trunk.
static void addArm(Doll& d, const Creature& c, Vec chest, double side, double blow) {
  const int salt = side > 0 ? 3 : 8;
  const Vec shoulder = chest + Vec{side * 28, 4, 0}, fist = shoulder + Vec{side * 9, -44 + blow * 70, 10 + blow * 22};
  d.group(d.depth(shoulder) > 0 ? 22 : -16);
  d.limb(shoulder, fist, 8, 8, dim(c.coat, .25));
  boulder(d, (shoulder + fist) * .5 + Vec{side * 4, 0, 0}, 11, 1, dim(c.coat, .06), salt);
  boulder(d, fist, 14.5, .9, c.coat, salt + 1);
  boulder(d, shoulder, 16, .85, c.coat, salt + 2);
  d.ball(shoulder + Vec{side * 2, 9, 0}, 9, leaf, .45);  // moss
  d.group();
}

// Used for giants and trees alike. Callers add it while their own head or trunk group is open, and
// skip it when the figure looks away or has fallen.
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

Doll::Knot addGiant(Doll& d, const Creature& c, Moment m) {
  const double wave = std::sin(2 * pi * m.t), walk = m.action == Action::Walk ? wave * 8 : 0,
               blow = m.action == Action::Attack ? std::sin(pi * m.t) : 0;
  const Vec belly{0, 42 + wave, 0}, chest{0, 66 + wave, 4}, head{0, 92 + wave, 10};
  for (const double side : {-1., 1.}) {
    // Both legs stay behind the trunk, and the turn decides which is nearer: at a quarter turn
    // (sin = 1) the leg with side -1 gets -19 and the other -21.
    d.group(-20 - side * std::sin(d.turn));
    d.limb(belly + Vec{side * 12, -8, 0}, {side * 15, 12, side * walk}, 9, 9, dim(c.coat, .35));
    // The shin stone moves by .6 of the foot's step because it sits higher on the leg. Both legs
    // share salts 20 and 21, so their stones match.
    boulder(d, {side * 14, 22, side * walk * .6}, 13, .9, dim(c.coat, .16), 20);
    boulder(d, {side * 16, 9, side * walk + 3}, 14, .7, dim(c.coat, .1), 21);
    d.group();
    addArm(d, c, chest, side, blow);
  }
  d.group(1);
  boulder(d, belly, 21, .85, dim(c.coat, .1), 30);
  boulder(d, chest, 29, .86, c.coat, 31);
  d.group(30);
  boulder(d, head, 17.5, .88, light(c.coat, .08), 32);
  if (std::cos(d.turn) > 0 && m.action != Action::Fall) addGlowingEyes(d, head);
  addCrest(d, head + Vec{0, -4, 0}, 17, c);
  d.group();
  return {head + Vec{0, -4, 0}, 21};
}

// A trunk that walks on its roots, with a face in the bark and branches as arms. Except for the face, it looks the same from all sides.
Doll::Knot addTree(Doll& d, const Creature& c, Moment m) {
  const double wave = std::sin(2 * pi * m.t), walk = m.action == Action::Walk ? wave * 6 : 0,
               blow = m.action == Action::Attack ? std::sin(pi * m.t) : 0;
  const Vec right{std::cos(d.turn), 0, std::sin(d.turn)};
  // An attack bends the tree sideways in proportion to height: at full blow a point at 60 moves by
  // 6 and the crown at 110 by 11, while the ground line stays put.
  const auto on = [&](double x, double y) { return right * (x + blow * 6 * y / 60) + Vec{0, y, 0}; };
  const Vec face = on(-4, 54) + Vec{0, 0, 2};
  const Colour bark = dim(c.coat, .14), leaves = mix(leaf, jade, .35);
  d.group(0);
  for (const double side : {-1., 1.}) {
    const Vec elbow = on(side * 27, 54 + blow * 12), hand = on(side * 36, 72 + wave + blow * 12);
    for (const Point twig : {Point{9, 8}, {-4, 12}, {3, 14}})
      d.limb(hand, hand + right * (side * twig.x) + Vec{0, twig.y, 0}, 2.6, 1, bark);
    d.limbs({{on(side * 10, 50), 8}, {elbow, 5.5}, {hand, 3.4}}, bark);
    d.ball(elbow + right * (side * 5) + Vec{0, 5, 0}, 6.5, leaves, .8);
  }
  // The outline runs down the left side, along the roots and up the right. `walk` moves the outer
  // roots of both sides in opposite directions, and lifts one inner root while the other sinks: at
  // walk = 6 they are at 0 and -4.
  d.shape({on(-11, 88), on(-16, 60), on(-14, 30), on(-20, 13), on(-33 + walk, 3), on(-19 + walk, 4), on(-8, -2 + walk / 3), on(3, 3),
           on(14, -2 - walk / 3), on(22 - walk, 4), on(34 - walk, 3), on(21, 13), on(14, 30), on(17, 60), on(12, 88)},
          c.coat);
  for (const double x : {-9., -1., 9.}) d.strip({on(x, 36), on(x + 2, 24), on(x * 1.3, 11)}, fade(dim(c.coat, .6), .55), 1.8);
  if (std::cos(d.turn) > 0) {
    const Head bent{d.pen, d.at(face), 17 * d.size, d.turn};
    d.add(0, [=, &d] {
      // These dark hollows stay in a Fall; the glow added after them is what goes out.
      for (const double side : {-.5, .5}) {
        const Point eye = onHead(bent, d.turn + side, 0);
        oval(d.pen, eye, 5.6 * d.size, 4.6 * d.size);
        solid(d.pen, dim(c.coat, .72));
      }
      const Point mouth = onHead(bent, d.turn, -.75);
      curve(d.pen, {{mouth.x - 7 * d.size, mouth.y - 2 * d.size},
                    {mouth.x, mouth.y},
                    {mouth.x + 7 * d.size, mouth.y - 2 * d.size},
                    {mouth.x, mouth.y + 5 * d.size}});
      flat(d.pen, dim(c.coat, .75));
    });
    if (m.action != Action::Fall) addGlowingEyes(d, face);
  }
  // Gathered in a list first, so that one solid() can take all the ovals as a single path.
  // Painting each tuft alone would draw rims across the crown.
  std::vector<Doll::Knot> tufts;
  for (const auto& [x, y, r] :
       {std::array{-31., 86., 15.}, {31., 88., 15.}, {-18., 101., 18.}, {18., 103., 18.}, {0., 110., 19.}, {0., 90., 19.}})
    tufts.push_back({on(x, y + wave * .6), r});
  d.add(0, [=, &d] {  // the leaves in one piece, then the light on them
    for (const auto& [at, r] : tufts) oval(d.pen, d.at(at), r * d.size, r * .9 * d.size);
    solid(d.pen, leaves);
    for (const auto& [at, r] : tufts)
      glow(d.pen, d.at(at + right * -3 + Vec{0, r * .4, 0}), r * .7 * d.size, r * .42 * d.size, fade(light(leaf, .55), .7));
  });
  addCrest(d, on(0, 108), 20, c);
  d.group();
  // The knot sits on the face in the trunk, not on the crown where the crest goes.
  return {face + Vec{0, 8, 0}, 25};
}

}  // namespace art
