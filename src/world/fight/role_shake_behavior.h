#pragma once
#include "engine/base/ref.h"
#include "world/fight/fight_figure.h"

// Shakes a figure for a moment after a hit.
class RoleShakeBehavior : public Owner {
 public:
  RoleShakeBehavior(FightFigure& figure, Point& offset) : figure_(figure), offset_(offset) {}
  void init();

 private:
  void tick();
  FightFigure& figure_;
  Point& offset_;
  size_t frame_ = 0;
};
