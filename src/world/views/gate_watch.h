#pragma once
// Decides when the local player goes through a gate: as soon as the player comes near it. A player who has arrived through a gate, or was
// revived beside it, must first move away from it.
#include <utility>

#include "world/objects/scene_gate_list.h"

class GateWatch {
 public:
  // Takes the gate near the player, or nullptr. Returns true if the player goes through it now.
  bool update(const SceneGateInfo* gate, Point player, bool isLedByAutoFight) {
    Place previous = std::exchange(place_, placeOf(gate, player));
    if (!gate || isLedByAutoFight) {  // auto-fight alone must not leave the map
      wasLedHere_ = gate != nullptr;
      return false;
    }
    // After auto-fight has led the player near a gate, the player goes through it only by stepping into its middle.
    bool hasEnteredMiddle = place_ == Middle && previous != Middle;
    bool passes = previous == Far || (wasLedHere_ && hasEnteredMiddle);
    if (passes) wasLedHere_ = false;
    return passes;
  }

 private:
  enum Place { Far, Near, Middle };
  static Place placeOf(const SceneGateInfo* gate, Point player) {
    constexpr float MIDDLE_RANGE = 60;
    if (!gate) return Far;
    return distance(gate->getPosition(), player) < MIDDLE_RANGE ? Middle : Near;
  }
  Place place_ = Near;
  bool wasLedHere_ = false;  // by auto-fight
};
