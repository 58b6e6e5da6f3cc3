/*
 * Draws the weapon that a posed figure holds. drawWeapon() sets up the pen for the pose, takes the
 * hand from the bones and the direction from the pose's aim, and gives them to a WeaponPainter,
 * which has one method for each kind of weapon. All but the bow place their points by on(), as
 * distances along the weapon and across it, so they follow the aim by themselves. The bow is built
 * from fixed offsets to the hand and needs the other hand for its string.
 */
#include "pictures/world/figure.h"

namespace art {

namespace {

// Draws a weapon in a figure's hand.
struct WeaponPainter {
  Doll& doll;
  Vec hand, along, over;
  Colour glowing;

  Vec on(double distance, double across = 0) const { return hand + along * distance + over * across; }
  void sword() const {
    doll.addShape({on(6, -4.5), on(6, 4.5), on(46, 6.5), on(66, -1), on(46, -4)}, steel, 0, false);
    doll.addStrip({on(10), on(32), on(54)}, fade(lighten(steel, .8), .9), 2, 1);
    doll.addStrip({on(-9), on(-15, 3), on(-20, 1)}, glowing, 2.6, 1);
    doll.addLimb(on(6, -7), on(6, 7), 2.4, 2.4, gold, 2);
    doll.addLimb(on(-7), on(5), 2, 2, walnut, 1);
    doll.addBall(on(-8), 2.8, glowing, 1, 2);
  }
  void spear() const {
    doll.addLimb(on(-36), on(42), 1.7, 1.7, walnut);
    doll.addShape({on(42, -5), on(46, 0), on(42, 5), on(52, 4), on(66, 0), on(52, -4)}, steel, 1, false);
    doll.addShape({on(42, -3), on(42, 3), on(33, 6), on(28, 0), on(33, -6)}, vermilion, 2);
  }
  void staff() const {
    doll.addLimb(on(-38), on(34), 1.8, 2.2, walnut);
    doll.add(-30, [*this] { drawGlow(doll.pen, doll.toScreen(on(45)), 20, 20, fade(lighten(glowing, .4), .9)); });
    doll.addStrip({on(32), on(38, -9), on(50, -9), on(56, -1)}, dim(gold, .4), 4.6, 1);
    doll.addStrip({on(32), on(38, -9), on(50, -9), on(56, -1)}, gold, 3, 1.1);
    doll.addStrip({on(32), on(37, 8), on(46, 9)}, gold, 2.6, 1);
    doll.addBall(on(45), 6, lighten(glowing, .3), 1, 12);
  }
  void fan() const {
    // Nine ribs spread from -.8 to .8 radians. The bound of .81 lets the last one in although
    // repeated adding of .2 rounds.
    for (double a = -.8; a <= .81; a += .2)
      doll.addLimb(on(2), on(22 * std::cos(a), 22 * std::sin(a)), 1, 3, a < 0 ? ivory : lighten(glowing, .5), a);
  }
  void bow(Vec pulled, bool drawn) const {
    auto arc = [&](double out) {
      std::vector<Vec> points;
      for (Vec v : {Vec{0, 33, -10}, {0, 23, 2 + out}, {0, 9, 2}, {0, 0, 0}, {0, -9, 2}, {0, -23, 2 + out}, {0, -33, -10}})
        points.push_back(hand + v);
      return points;
    };
    doll.addStrip(arc(0), dim(walnut, .4), 5);
    doll.addStrip(arc(0), mix(walnut, gold, .45), 3.2, .1);
    doll.addStrip(arc(.8), fade(lighten(gold, .5), .8), 1, .2);
    doll.addLimb(hand + Vec{0, 7, 2}, hand + Vec{0, -7, 2}, 2.6, 2.6, glowing, .3);
    // At rest the string passes 9 behind the hand, almost in line with the tips at -10. When
    // drawn, its middle follows the other hand, and only then is there an arrow.
    Vec pull = drawn ? pulled : hand + Vec{0, 0, -9};
    doll.addStrip({hand + Vec{0, 33, -10}, pull, pull, hand + Vec{0, -33, -10}}, fade(ivory, .9), .9, .2);
    if (drawn) doll.addLimb(pull, hand + Vec{0, 0, 16}, .9, .9, ivory, 1);
  }
};

}  // namespace

void drawWeapon(cairo_t* pen, Point foot, double turn, const Pose& pose, Arm arm, Colour glowing, double size) {
  // This return must stay before cairo_save(), or the save would have no matching restore.
  if (arm == Arm::None) return;
  cairo_save(pen);
  layDown(pen, foot, size, pose);
  {
    // The inner block ends the Doll's life before cairo_restore(), so even its destructor still
    // runs with the pen as layDown() left it.
    Doll doll(pen, foot, turn, size);
    Bones bones = bonesOf(pose);
    Vec along = reach(pose.hand ? -1 : 1, pose.aim, .3, 1);
    // `over` is at a right angle to `along`, because -z * y + y * z = 0. It ignores the sideways
    // part of `along`, so it gets shorter the more the weapon points sideways.
    WeaponPainter painter{doll, bones.hand[pose.hand], along, {0, -along.z, along.y}, glowing};
    // This needs `pose.hand` to be 0 or 1.
    int other = 1 - pose.hand;
    switch (arm) {
      case Arm::Sword: painter.sword(); break;
      case Arm::Spear: painter.spear(); break;
      case Arm::Staff: painter.staff(); break;
      case Arm::Fan: painter.fan(); break;
      case Arm::Bow: painter.bow(bones.hand[other], pose.arm[other].bend > 1); break;
      case Arm::None: break;
    }
  }
  cairo_restore(pen);
}

}  // namespace art
