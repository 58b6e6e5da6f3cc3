/*
 * Turns an action and a moment in it into joint angles, and these into the positions of the bones.
 * poseOf gets a right-handed pose, in which walk and attack adjust a standing figure, and then may
 * move the weapon to the other hand. bonesOf works outwards from the hip, adding one bone at a
 * time with reach. In its space y points up, z forwards and positive x to the figure's left.
 */
#include "pictures/world/pose.h"

#include <algorithm>
#include <utility>

namespace art {

static void walk(Pose& pose, double t) {
  double wave = std::sin(2 * pi * t), swing = std::cos(2 * pi * t);
  // 46 is the height of the hips in bonesOf. At the longest step, t = 0, they sink by about 8.6;
  // when the legs pass each other they don't sink at all.
  pose.rise = 46 * (std::cos(swing * .62) - 1);  // the hips sink in a long step, so that a foot stays on the ground
  pose.lean = .1;
  // The knee bends only while its leg moves forwards: the left one in the second half of the
  // cycle, the right one in the first.
  pose.leg[0] = {swing * .62, .06, std::max(0., -wave) * .8};
  pose.leg[1] = {-swing * .62, .06, std::max(0., wave) * .8};
  pose.arm[0].swing -= swing * .6;
  pose.arm[1].swing += swing * .25;
  pose.wind = 1.4 + wave * .5;
}

static void attack(Pose& pose, double t, Arm arm) {
  // Wind-up until t = .25, the blow until .6, then the end position is held. At t = .425 it is
  // half done.
  double blow = std::clamp((t - .25) / .35, 0., 1.);
  pose.leg[0] = {.55, .15, .35};
  pose.leg[1] = {-.5, .15, 0};
  pose.lean = mix(-.15, .3, blow);
  pose.wind = 1 + blow;
  if (arm == Arm::Bow) {
    pose.arm[1] = {1.5, .15, 0};
    pose.arm[0] = {1.35, .5, mix(.3, 1.7, std::min(1., t * 2))};
    pose.lean = -.05;
  } else if (arm == Arm::Staff || arm == Arm::Fan) {
    pose.leg[0].swing = .3;  // a short step that stays inside the robe
    pose.leg[1].swing = -.28;
    pose.arm[0] = {mix(.2, 1.3, blow), .25, .1};
    pose.arm[1] = {mix(2.7, 1.35, blow), .5, .2};
    // An aim above pi points backwards over the head, so the weapon comes over the top and ends a
    // little above the horizontal.
    pose.aim = mix(3.8, 1.8, blow);
  } else {
    pose.arm[0] = {mix(1.2, -.5, blow), .4, .4};
    pose.arm[1] = {mix(2.9, 1.1, blow), .45, .2};
    pose.aim = mix(3.9, 1.35, blow);
  }
}

static Pose rightHanded(Action action, double t, Arm arm) {
  double breath = std::sin(2 * pi * t);
  Pose pose{.rise = breath * .8, .arm = {{.1, .35, .5}, {.25, .55, .5}}, .leg = {{.06, .12, 0}, {-.06, .12, 0}}, .wind = breath * .5};
  if (arm == Arm::Staff || arm == Arm::Spear) {
    pose.arm[1] = {.55, .5, .9};
    pose.aim = 3.1;
  }
  if (arm == Arm::Bow) pose.arm[1] = {.5, .5, .7};
  switch (action) {
    case Action::Stand: break;
    case Action::Walk: walk(pose, t); break;
    case Action::Attack: attack(pose, t, arm); break;
    case Action::Hit:
      pose.lean = -.38;
      pose.eyesClosed = true;
      pose.wind = -1;
      pose.arm[0] = {.9, .8, .4};
      pose.arm[1] = {.5, 1, .3};
      pose.leg[0] = {.5, .1, .1};
      pose.leg[1] = {-.1, .15, .3};
      break;
    case Action::Fall:
      // Replaces the whole pose, so neither breath nor weapon stance remains, and every frame is
      // the same.
      pose = {.aim = 0, .arm = {{.2, .9, .2}, {.3, .7, .2}}, .leg = {{.15, .25, .1}, {-.1, .2, .3}}, .eyesClosed = true, .isLying = true};
      break;
    case Action::Ride:
      pose.rise += 34;
      pose.isRiding = true;
      pose.wind = .8;
      pose.leg[0] = pose.leg[1] = {1.05, .5, 1.0};
      pose.arm[0] = {.7, .25, .7};
      break;
  }
  return pose;
}

// Puts the weapon into the hand on the side that the figure faces, where no other layer covers it. The figure may change hands, because the
// game mirrors figures anyway.
Pose poseOf(Action action, double t, Arm arm, double turn) {
  Pose pose = rightHanded(action, t, arm);
  if (std::cos(turn) < 0) return pose;
  // The arms and the hand must change together, or the weapon would sit in the idle hand. The legs
  // keep their sides.
  std::swap(pose.arm[0], pose.arm[1]);
  pose.hand = 0;
  return pose;
}

Vec reach(double side, double swing, double spread, double length) {
  // The result has exactly the given length. With both angles 0 it points straight down; a swing
  // of pi/2 points it forwards.
  return {side * std::sin(spread) * length, -std::cos(swing) * std::cos(spread) * length, std::sin(swing) * std::cos(spread) * length};
}

Bones bonesOf(const Pose& pose) {
  Bones bones;
  bones.hip = {0, 46 + pose.rise, 0};
  bones.chest = bones.hip + Vec{0, 28 * std::cos(pose.lean), 28 * std::sin(pose.lean)};
  bones.head = bones.chest + Vec{0, 25, 4 * std::sin(pose.lean) + 1};
  for (int i : {0, 1}) {
    double side = i ? -1 : 1;
    const Joint &arm = pose.arm[i], &leg = pose.leg[i];
    bones.shoulder[i] = bones.chest + Vec{side * 11.5, 0, 0};
    bones.elbow[i] = bones.shoulder[i] + reach(side, arm.swing, arm.spread, 14);
    // An elbow adds its bend to the swing and a knee subtracts it, so forearms fold forwards and
    // shins backwards.
    bones.hand[i] = bones.elbow[i] + reach(side, arm.swing + arm.bend, arm.spread * .6, 14);
    bones.thigh[i] = bones.hip + Vec{side * 6, 0, 0};
    bones.knee[i] = bones.thigh[i] + reach(side, leg.swing, leg.spread, 20);
    bones.foot[i] = bones.knee[i] + reach(side, leg.swing - leg.bend, leg.spread * .3, 21);
  }
  return bones;
}

}  // namespace art
