#pragma once
// Out of the copy, or back to town, with the time that is left in the copy.
#include "engine/scene/sprite.h"
#include "ui/kit/text/count_down_label.h"

class Label;

class ExitCopyBtn : public ImageView {
 public:
  ExitCopyBtn();
  void setTime(double seconds);  // 0: none

 private:
  void goOut();
  Ref<Label> timeLabel_;
  CountDownLabel count_;
};
