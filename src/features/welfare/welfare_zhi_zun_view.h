// The month card: bought for gold, it gives a reward every day.
#pragma once
#include "ui/kit/view.h"

class WelfareZhiZunView : public View {
 public:
  WelfareZhiZunView();

 private:
  void initView();
  void buy();
  void claim();

  bool claimed_ = false;  // the reward has been requested and has not arrived yet
};
