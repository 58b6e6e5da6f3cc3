#pragma once
// The large hero preview on the selection screens. It stands idle, and shows a skill when it is selected.
#include "core/career.h"
#include "engine/scene/sprite.h"

class CareerFigure : public Sprite {
 public:
  CareerFigure();
  void setCareer(Career career);  // 0 = no figure; an awakened hero has the same figure as before
  void showSkill();               // plays the skill's animation once, then stands idle again

 private:
  void tick();
  BaseCareer career_{};
  int animationTicks_ = 0;  // since it began
  bool isShowingSkill_ = false;
};
