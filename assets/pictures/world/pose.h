#pragma once
// A pose consists of a few joint angles, which determine the positions of all bones.
#include "pictures/world/doll.h"

namespace art {

enum class Action { Stand, Walk, Attack, Hit, Fall, Ride };
enum class Arm { Sword, Spear, Staff, Fan, Bow, None };

struct Joint {
  double swing = 0, spread = 0, bend = 0;  // angles in radians: forwards, sideways, and in the elbow or knee
};
struct Pose {
  double rise = 0, lean = 0, aim = 2.5;  // aim: the weapon's direction; 0 is down, pi/2 forwards, pi up
  Joint arm[2], leg[2];                  // 0 is the left one, 1 the right one
  double wind = 0;                       // moves hair and cloth
  int hand = 1;                          // which hand holds the weapon
  bool eyesClosed = false, isLying = false, isRiding = false;
};

// `t` runs from 0 to 1 during the action, so that it can be drawn with any number of frames.
Pose poseOf(Action action, double t, Arm arm, double turn);

struct Bones {
  Vec hip, chest, head, shoulder[2], elbow[2], hand[2], thigh[2], knee[2], foot[2];
};
Bones bonesOf(const Pose& pose);
Vec reach(double side, double swing, double spread, double length);  // the vector from a joint to the end of its bone

}  // namespace art
