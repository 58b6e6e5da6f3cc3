#pragma once

namespace BehaviorType {

// The kinds of fight events that a figure still has to show.
enum Behavior : int { attack = 1, behit = 2, prepare = 3, updateBlood = 4, cancelPrepare = 5 };

// The outcome of one hit, as the server sends it.
enum Result : int {
  hit = 1,
  miss = 2,
  block = 3,
  powerHit = 4,
  reduce = 5,
  addBlood = 6,
  dead = 8,
  hitDown = 9,
  subblood = 10,
  addSpeed = 11,
  nobeAttack = 12,
};

}  // namespace BehaviorType

// How a figure leaves its place without walking. In push and shove, it moves backwards.
namespace JumpType {
enum Type : int { none = 0, arc = 1, dash = 2, push = 4, slide = 5, shove = 6 };
}
