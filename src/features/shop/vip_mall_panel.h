#pragma once
// The VIP mall, a shop for VIP points that is open during an event. It shows the first eight offers of its table.
#include "engine/scene/label.h"
#include "features/shop/mall_panel.h"
#include "ui/kit/text/count_down_label.h"

class VipMallPanel : public MallPanel {
 public:
  VipMallPanel();

 private:
  void showOffers();
  CountDownLabel timeLeft_{at<Label>("limtTimeLabel")};
};
