#pragma once
// The large hero preview on the selection screens: it idles, and shows off when it is selected.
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
