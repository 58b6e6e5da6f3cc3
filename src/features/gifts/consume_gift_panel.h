// The window with the gifts that players get for spending gold today.
#pragma once
#include "ui/kit/rewards/claim.h"
#include "ui/kit/text/day_count_down.h"
#include "ui/kit/windows/base_panel.h"

class ConsumeGiftPanel : public BasePanel {
 public:
  ConsumeGiftPanel();

 private:
  void updateView();

  ClaimList tiers_;
  DayCountDown timeLeft_;
};
