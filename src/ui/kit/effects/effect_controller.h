#pragma once
// Moves a node along a straight line at an even speed: once, again and again, or there and back. Its owner calls tick.
#include "engine/base/geometry.h"

class Node;

class EffectController {
 public:
  enum ChangeType { Once, Again, ThereAndBack };

  explicit EffectController(Node& target, ChangeType type = Once) : target_(target), type_(type) {}
  void start(Point end, float speed);  // from where the node stands; points a frame
  void tick(int frames);
  bool playing() const { return playing_; }

 private:
  Node& target_;
  ChangeType type_;
  Point start_, end_;
  float speed_ = 0;
  bool playing_ = false;
};
