#pragma once
// The festival's shop: six discounted items for a limited time. Each is bought from its tooltip.
#include "data/static/activities/festival_template.h"
#include "engine/scene/label.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/view.h"

class DoubleElevenViewThree : public View {
 public:
  DoubleElevenViewThree();

 private:
  void setInfo();
  void showOffer(std::string_view widgetName, DoubleElevenGoodsTemplateInfo::Offer offer);

  CountDownLabel timeLeft_{at<Label>("timeLabel")};
};
