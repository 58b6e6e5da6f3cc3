#pragma once
// The button that leaves the copy (dungeon instance) or returns to town, with the copy's remaining time.
#include "engine/scene/sprite.h"
#include "ui/kit/text/count_down_label.h"

class Label;

class ExitCopyBtn : public ImageView {
 public:
  ExitCopyBtn();
  void setTime(double seconds);  // seconds left in the copy, 0 = none

 private:
  void goOut();
  Ref<Label> timeLabel_;
  CountDownLabel count_;
};
