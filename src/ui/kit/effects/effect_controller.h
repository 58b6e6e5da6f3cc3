#pragma once
// Moves a node along a straight line at constant speed: once, repeatedly, or back and forth. The owner has to call tick().
#include "engine/base/geometry.h"

class Node;

class EffectController {
 public:
  enum ChangeType { Once, Again, ThereAndBack };

  explicit EffectController(Node& target, ChangeType type = Once) : target_(target), type_(type) {}
  void start(Point end, float speed);  // starts at the node's current position; `speed` in points per frame
  void tick(int frames);
  bool isPlaying() const { return playing_; }

 private:
  Node& target_;
  ChangeType type_;
  Point start_, end_;
  float speed_ = 0;
  bool playing_ = false;
};
