// The page of the month card, which players buy for gold and which gives a reward every day.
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
