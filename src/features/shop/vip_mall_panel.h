#pragma once
// The VIP mall: the first eight offers of its table, for VIP points, while its event runs.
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
