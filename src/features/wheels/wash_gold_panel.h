// The window of the gold-washing wheel, which has amounts of gold among its prizes, with a list of the latest winners.
#pragma once
#include "core/events/wheels.h"
#include "ui/kit/controls/spin.h"
#include "ui/kit/rewards/zhuanpan_award_panel.h"
#include "ui/kit/text/day_count_down.h"
#include "ui/kit/windows/panel_slot.h"

class WashGoldPanel : public PopUp {
 public:
  WashGoldPanel();

 private:
  void addListeners();
  void askToDraw(int times);
  void refreshButtons();
  void updateUserTime();
  void updateInfo(int maxAward);
  void updateBigAwardList(const WashGoldWinners& winners);
  void awardReturn(const std::vector<GoodsCount>& won);

  ArrowSpin spin_;
  DayCountDown timeLeft_;
  ScreenPanelSlot<ZhuanpanAwardPanel> awardPanel_{*this};
};
