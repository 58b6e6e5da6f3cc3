// The page of the month card, which players buy for gold and which gives a reward every day.
#pragma once
#include "ui/kit/view.h"

class WelfareZhiZunView : public View {
 public:
  WelfareZhiZunView();

 private:
  void initView();  // also called after each change
  void askToBuy();
  void claim();

  bool isAwaitingReward_ = false;
};
