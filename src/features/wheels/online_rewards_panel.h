// The prize wheel for time spent online, which unlocks the free draws. Further draws cost gold. Each draw has prizes of its own.
#pragma once
#include "ui/kit/controls/spin.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/windows/base_panel.h"

class OnlineRewardsPanel : public BasePanel {
 public:
  OnlineRewardsPanel();

 private:
  void initView();  // also called after each change
  void onSpinEnd();
  void showPrizes();
  void showNextDraw();
  void showCounts(int next);
  void showButtons();
  void updateTime();
  void checkAndDrawFree();
  void askForPaidDraw();
  void startZhuan();

  ArrowSpin spin_;
  CountDownLabel nextDrawTimer_;
};
