// Draws stone giants and walking trees.
#include <array>

#include "pictures/world/creature.h"
#include "pictures/world/head.h"

namespace art {

// A rough stone with a lit and a dark side. `salt` varies its shape.
static void addBoulder(Doll& doll, Vec middle, double r, double high, Colour colour, int salt, double nearer = 0) {
  // The outline is made in screen space, so the stone doesn't rotate with the figure. It depends
  // on the salt and not on the time, which keeps the shape the same while the figure moves.
  doll.add(doll.depth(middle) + nearer, [=, &doll] {
    constexpr int CORNER_COUNT = 9;
    Point at = doll.toScreen(middle);
    std::vector<Point> edge;
    for (int i = 0; i < CORNER_COUNT; ++i) {
      // A corner moves by at most .4 of a step if stableRandom stays between 0 and 1. The corners
      // then keep their order and the outline doesn't cross itself.
      double angle = 2 * pi * (i + .4 * stableRandom(i, salt)) / CORNER_COUNT;
      double out = r * doll.size * (.9 + .2 * stableRandom(i, salt, 1));
      edge.push_back({at.x + out * std::cos(angle), at.y + out * std::sin(angle) * high});
    }
    addPolygon(doll.pen, edge);
    fillShaded(doll.pen, colour);
    // The ridge lies up and left of the centre. Corners 4 to 6, at about 160 to 240 degrees, are
    // at the upper left and get the light; corners 0 to 2 are at the lower right and get the
    // shadow. These indices depend on CORNER_COUNT being 9.
    Point ridge{at.x - r * .12 * doll.size, at.y - r * .2 * high * doll.size};
    addPolygon(doll.pen, {edge[4], edge[5], edge[6], ridge});
    fillFlat(doll.pen, fade(lighten(colour, .6), .4));
    addPolygon(doll.pen, {edge[0], edge[1], edge[2], ridge});
    fillFlat(doll.pen, fade(dim(colour, .6), .3));
  });
}

static void addArm(Doll& doll, const Creature& creature, Vec chest, double side, double attackSwing) {
  // Three boulders use salt to salt + 2, so the arms get 3 to 5 and 8 to 10 and don't look alike.
  int salt = side > 0 ? 3 : 8;
  Vec shoulder = chest + Vec{side * 28, 4, 0};
  // The fist hangs 44 below the shoulder. At the height of an attack it is 26 above it and 32 in
  // front.
  Vec fist = shoulder + Vec{side * 9, -44 + attackSwing * 70, 10 + attackSwing * 22};
  // The whole arm goes in front of the torso, which has depth 1, or behind it. Seen from the side,
  // one shoulder is near and one far; from the front, both are near because the chest has z = 4.
  doll.group(doll.depth(shoulder) > 0 ? 22 : -16);
  doll.addLimb(shoulder, fist, 8, 8, dim(creature.coat, .25));
  addBoulder(doll, (shoulder + fist) * .5 + Vec{side * 4, 0, 0}, 11, 1, dim(creature.coat, .06), salt);
  addBoulder(doll, fist, 14.5, .9, creature.coat, salt + 1);
  addBoulder(doll, shoulder, 16, .85, creature.coat, salt + 2);
  doll.addBall(shoulder + Vec{side * 2, 9, 0}, 9, leaf, .45);  // moss
  doll.group();
}

static void addGlowingEyes(Doll& doll, Vec head) {
  // Both callers have a group open, so its depth replaces the 0 and the eyes are painted over what
  // was added before them.
  doll.add(0, [=, &doll] {
    Head h{doll.pen, doll.toScreen(head), 17 * doll.size, doll.turn};
    for (double side : {-.5, .5}) {
      Point eye = onHead(h, doll.turn + side, 0);
      drawGlow(doll.pen, eye, 9 * doll.size, 8 * doll.size, fade(gold, .9));
      addOval(doll.pen, eye, 2.8 * doll.size, 2 * doll.size);
      fillFlat(doll.pen, hex(0xFFF3C4));
    }
  });
}

// Stacks the stones in fixed layers instead of by their true depth: legs near -20, far arms -16,
// torso 1, near arms 22, head 30. Overlapping boulders would otherwise change places while the
// figure turns or walks.
Doll::Ball addGiant(Doll& doll, const Creature& creature, Moment moment) {
  double wave = std::sin(2 * pi * moment.t);
  double walk = moment.action == Action::Walk ? wave * 8 : 0;
  double attackSwing = moment.attackSwing();
  Vec belly{0, 42 + wave, 0}, chest{0, 66 + wave, 4}, head{0, 92 + wave, 10};
  for (double side : {-1., 1.}) {
    // The sine puts the leg on the viewer's side in front. At a turn of pi / 2, the figure's right
    // leg gets -19 and the left one -21.
    doll.group(-20 - side * std::sin(doll.turn));
    doll.addLimb(belly + Vec{side * 12, -8, 0}, {side * 15, 12, side * walk}, 9, 9, dim(creature.coat, .35));
    addBoulder(doll, {side * 14, 22, side * walk * .6}, 13, .9, dim(creature.coat, .16), 20);
    addBoulder(doll, {side * 16, 9, side * walk + 3}, 14, .7, dim(creature.coat, .1), 21);
    doll.group();
    addArm(doll, creature, chest, side, attackSwing);
  }
  doll.group(1);
  addBoulder(doll, belly, 21, .85, dim(creature.coat, .1), 30);
  addBoulder(doll, chest, 29, .86, creature.coat, 31);
  doll.group(30);
  addBoulder(doll, head, 17.5, .88, lighten(creature.coat, .08), 32);
  if (std::cos(doll.turn) > 0 && moment.action != Action::Fall) addGlowingEyes(doll, head);
  addCrest(doll, head + Vec{0, -4, 0}, 17, creature);
  doll.group();
  return {head + Vec{0, -4, 0}, 21};
}

// A trunk that walks on its roots, with a face in the bark and branches as arms. Except for the face, it looks the same from all sides.
Doll::Ball addTree(Doll& doll, const Creature& creature, Moment moment) {
  double wave = std::sin(2 * pi * moment.t);
  double walk = moment.action == Action::Walk ? wave * 6 : 0;
  double attackSwing = moment.attackSwing();
  // This vector cancels the turn: on the screen it is one unit to the right, and its depth is 0.
  // That is why the tree looks the same from all sides.
  Vec right{std::cos(doll.turn), 0, std::sin(doll.turn)};
  // In an attack the tree leans to the right of the screen, more the higher the point is: by 6 at
  // a height of 60.
  auto on = [&](double x, double y) { return right * (x + attackSwing * 6 * y / 60) + Vec{0, y, 0}; };
  Vec face = on(-4, 54) + Vec{0, 0, 2};
  Colour bark = dim(creature.coat, .14), leaves = mix(leaf, jade, .35);
  // With one depth for everything, the order of the code is the order of painting: branches,
  // trunk, grooves, face, leaves, crest.
  doll.group(0);
  for (double side : {-1., 1.}) {
    Vec elbow = on(side * 27, 54 + attackSwing * 12), hand = on(side * 36, 72 + wave + attackSwing * 12);
    for (Point twig : {Point{9, 8}, {-4, 12}, {3, 14}})
      doll.addLimb(hand, hand + right * (side * twig.x) + Vec{0, twig.y, 0}, 2.6, 1, bark);
    doll.addBentLimb({{on(side * 10, 50), 8}, {elbow, 5.5}, {hand, 3.4}}, bark);
    doll.addBall(elbow + right * (side * 5) + Vec{0, 5, 0}, 6.5, leaves, .8);
  }
  // While walking, the outer roots move inwards and outwards together, and the two inner ones rise
  // and sink in turn.
  doll.addShape({on(-11, 88), on(-16, 60), on(-14, 30), on(-20, 13), on(-33 + walk, 3), on(-19 + walk, 4), on(-8, -2 + walk / 3), on(3, 3),
                 on(14, -2 - walk / 3), on(22 - walk, 4), on(34 - walk, 3), on(21, 13), on(14, 30), on(17, 60), on(12, 88)},
                creature.coat);
  for (double x : {-9., -1., 9.}) doll.addStrip({on(x, 36), on(x + 2, 24), on(x * 1.3, 11)}, fade(dim(creature.coat, .6), .55), 1.8);
  if (std::cos(doll.turn) > 0) {
    Head bent{doll.pen, doll.toScreen(face), 17 * doll.size, doll.turn};
    // Dark hollows for the eyes. The glow is added after them, so a fallen tree keeps the empty
    // hollows.
    doll.add(0, [=, &doll] {
      for (double side : {-.5, .5}) {
        Point eye = onHead(bent, doll.turn + side, 0);
        addOval(doll.pen, eye, 5.6 * doll.size, 4.6 * doll.size);
        fillShaded(doll.pen, dim(creature.coat, .72));
      }
      Point mouth = onHead(bent, doll.turn, -.75);
      addCurve(doll.pen, {{mouth.x - 7 * doll.size, mouth.y - 2 * doll.size},
                          {mouth.x, mouth.y},
                          {mouth.x + 7 * doll.size, mouth.y - 2 * doll.size},
                          {mouth.x, mouth.y + 5 * doll.size}});
      fillFlat(doll.pen, dim(creature.coat, .75));
    });
    if (moment.action != Action::Fall) addGlowingEyes(doll, face);
  }
  std::vector<Doll::Ball> tufts;
  for (const auto& [x, y, r] :
       {std::array{-31., 86., 15.}, {31., 88., 15.}, {-18., 101., 18.}, {18., 103., 18.}, {0., 110., 19.}, {0., 90., 19.}})
    tufts.push_back({on(x, y + wave * .6), r});
  // All ovals form one path, so the crown is shaded as a whole and shows no seams between the
  // tufts.
  doll.add(0, [=, &doll] {  // the leaves in one piece, then the light on them
    for (const auto& [at, r] : tufts) addOval(doll.pen, doll.toScreen(at), r * doll.size, r * .9 * doll.size);
    fillShaded(doll.pen, leaves);
    for (const auto& [at, r] : tufts)
      drawGlow(doll.pen, doll.toScreen(at + right * -3 + Vec{0, r * .4, 0}), r * .7 * doll.size, r * .42 * doll.size,
               fade(lighten(leaf, .55), .7));
  });
  addCrest(doll, on(0, 108), 20, creature);
  doll.group();
  return {face + Vec{0, 8, 0}, 25};
}

}  // namespace art
