/*
 * Turns an action and a time into joint angles, and those into the points of a skeleton. poseOf()
 * builds a pose with the weapon in hand 1 and may then swap the arms; bonesOf() works outwards
 * from the hip, hanging each joint on the one before. Angles are in radians.
 */
#include "pictures/world/pose.h"

#include <algorithm>
#include <utility>

namespace art {

static void walk(Pose& p, double t) {
  const double wave = std::sin(2 * pi * t), swing = std::cos(2 * pi * t);
  p.rise = 46 * (std::cos(swing * .62) - 1);  // the hips sink in a long step, so that a foot stays on the ground
  p.lean = .1;
  // In the first half of the cycle leg 0 moves back with a straight knee while leg 1 comes forward
  // with its knee bent by up to .8; then they change roles.
  p.leg[0] = {swing * .62, .06, std::max(0., -wave) * .8};
  p.leg[1] = {-swing * .62, .06, std::max(0., wave) * .8};
  // Changes the swing instead of setting it, so the hold chosen for the weapon survives. The arm
  // with the weapon swings less.
  p.arm[0].swing -= swing * .6;
  p.arm[1].swing += swing * .25;
  p.wind = 1.4 + wave * .5;
}

static void attack(Pose& p, double t, Arm arm) {
  // The blow winds up until t = .25, strikes until .6 and then holds: t = .425 gives .5.
  const double blow = std::clamp((t - .25) / .35, 0., 1.);
  p.leg[0] = {.55, .15, .35}, p.leg[1] = {-.5, .15, 0};
  p.lean = mix(-.15, .3, blow);
  p.wind = 1 + blow;
  if (arm == Arm::Bow) {
    p.arm[1] = {1.5, .15, 0}, p.arm[0] = {1.35, .5, mix(.3, 1.7, std::min(1., t * 2))};
    p.lean = -.05;
  } else if (arm == Arm::Staff || arm == Arm::Fan) {
    p.leg[0].swing = .3, p.leg[1].swing = -.28;  // a short step that stays inside the robe
    p.arm[0] = {mix(.2, 1.3, blow), .25, .1}, p.arm[1] = {mix(2.7, 1.35, blow), .5, .2};
    p.aim = mix(3.8, 1.8, blow);
  } else {
    p.arm[0] = {mix(1.2, -.5, blow), .4, .4}, p.arm[1] = {mix(2.9, 1.1, blow), .45, .2};
    p.aim = mix(3.9, 1.35, blow);
  }
}

// Starts from a breathing stance, adds the hold for the weapon, then applies the action, which may
// build on both.
static Pose rightHanded(Action action, double t, Arm arm) {
  const double breath = std::sin(2 * pi * t);
  Pose p{.rise = breath * .8, .arm = {{.1, .35, .5}, {.25, .55, .5}}, .leg = {{.06, .12, 0}, {-.06, .12, 0}}, .wind = breath * .5};
  if (arm == Arm::Staff || arm == Arm::Spear) p.arm[1] = {.55, .5, .9}, p.aim = 3.1;
  if (arm == Arm::Bow) p.arm[1] = {.5, .5, .7};
  switch (action) {
    case Action::Stand: break;
    case Action::Walk: walk(p, t); break;
    case Action::Attack: attack(p, t, arm); break;
    case Action::Hit:
      p.lean = -.38, p.shut = true, p.wind = -1;
      p.arm[0] = {.9, .8, .4}, p.arm[1] = {.5, 1, .3}, p.leg[0] = {.5, .1, .1}, p.leg[1] = {-.1, .15, .3};
      break;
    case Action::Fall:
      // Replaces the whole pose, so neither breath nor weapon hold remains.
      p = {.aim = 0, .arm = {{.2, .9, .2}, {.3, .7, .2}}, .leg = {{.15, .25, .1}, {-.1, .2, .3}}, .shut = true, .lying = true};
      break;
    case Action::Ride:
      p.rise += 34, p.riding = true, p.wind = .8;
      p.leg[0] = p.leg[1] = {1.05, .5, 1.0};
      p.arm[0] = {.7, .25, .7};
      break;
  }
  return p;
}

// Puts the weapon into the hand on the side that the figure faces, where no other layer covers it. The figure may change hands, because the
// game mirrors figures anyway.
Pose poseOf(Action action, double t, Arm arm, double turn) {
  // The swap comes last, so everything above can count on the weapon being in arm 1.
  Pose p = rightHanded(action, t, arm);
  if (std::cos(turn) < 0) return p;
  std::swap(p.arm[0], p.arm[1]);
  p.hand = 0;
  return p;
}

// With swing and spread at 0 the limb hangs straight down; a positive swing takes it forward,
// spread away from the body. The length is kept at any angle.
Vec reach(double side, double swing, double spread, double length) {
  return {side * std::sin(spread) * length, -std::cos(swing) * std::cos(spread) * length, std::sin(swing) * std::cos(spread) * length};
}

Bones bonesOf(const Pose& p) {
  Bones b;
  b.hip = {0, 46 + p.rise, 0};
  b.chest = b.hip + Vec{0, 28 * std::cos(p.lean), 28 * std::sin(p.lean)};
  b.head = b.chest + Vec{0, 25, 4 * std::sin(p.lean) + 1};
  for (const int i : {0, 1}) {
    const double side = i ? -1 : 1;
    const Joint &arm = p.arm[i], &leg = p.leg[i];
    b.shoulder[i] = b.chest + Vec{side * 11.5, 0, 0};
    b.elbow[i] = b.shoulder[i] + reach(side, arm.swing, arm.spread, 14);
    // Elbows add their bend to the swing and so fold forward; knees below subtract it and fold
    // back.
    b.hand[i] = b.elbow[i] + reach(side, arm.swing + arm.bend, arm.spread * .6, 14);
    b.thigh[i] = b.hip + Vec{side * 6, 0, 0};
    b.knee[i] = b.thigh[i] + reach(side, leg.swing, leg.spread, 20);
    b.foot[i] = b.knee[i] + reach(side, leg.swing - leg.bend, leg.spread * .3, 21);
  }
  return b;
}

}  // namespace art
