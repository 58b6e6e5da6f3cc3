#pragma once
// Payment tiers: a player who buys the gold of a tier on the festival's first day can claim more gold on each of the first three days.
#include <vector>

#include "data/static/activities/festival_template.h"
#include "engine/scene/label.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/view.h"

class RechargeTierView : public View {
 public:
  explicit RechargeTierView(const DoubleElevenSixTemplateInfo& tier);
  void update(bool isFirstDay);

 private:
  void askToPay();
  void claim() const;

  const DoubleElevenSixTemplateInfo& tier_;
};

class DoubleElevenSix : public View {
 public:
  DoubleElevenSix();

 private:
  void updateView();

  std::vector<RechargeTierView*> tiers_;
  CountDownLabel timeLeft_{at<Label>("timeLabel")};  // until midnight
};
