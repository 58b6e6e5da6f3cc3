#pragma once
// A hero on the screens where one chooses: large, breathing, and showing what he can do when he steps forward.
#include "engine/scene/sprite.h"

class CareerFigure : public Sprite {
 public:
  CareerFigure();
  void setCareer(int career);  // 0: nobody; awakened ones look as before
  void showSkill();            // one stroke, then he stands again

 private:
  void tick();
  int career_ = 0;
  int count_ = 0;  // ticks of the running motion
  bool strikes_ = false;
};
