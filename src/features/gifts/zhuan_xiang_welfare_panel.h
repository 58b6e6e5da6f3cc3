// The pop-up with the exclusive gift, which players get for buying any amount of gold during its event.
#pragma once
#include "ui/kit/text/day_count_down.h"
#include "ui/kit/windows/pop_up.h"

struct ConsumenGiftTemplateInfo;

class ZhuanXiangWelfarePanel : public PopUp {
 public:
  ZhuanXiangWelfarePanel();

 private:
  void showGift();
  void updateView();
  void claimOrRecharge();

  const ConsumenGiftTemplateInfo* gift_;
  DayCountDown timeLeft_;
};
