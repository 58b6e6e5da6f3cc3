#pragma once
// The button that leaves the dungeon or returns to town, with the time left in the dungeon.
#include "engine/scene/sprite.h"
#include "ui/kit/text/count_down_label.h"

class Label;

class ExitCopyBtn : public ImageView {
 public:
  ExitCopyBtn();
  void setTime(double seconds);  // seconds left in the dungeon; 0 = shows no time

 private:
  void askToLeave();
  Ref<Label> timeLabel_;
  CountDownLabel countDown_;
};
