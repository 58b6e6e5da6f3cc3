#pragma once
// The group buy, which pays back a part of an item's price once enough players have bought it. A swipe shows the next period's items.
#include <vector>

#include "core/events/festival.h"
#include "data/static/activities/festival_template.h"
#include "engine/scene/label.h"
#include "ui/kit/controls/page_dots.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/view.h"

class DoubleElevenViewTwo : public View {
 public:
  DoubleElevenViewTwo();

 private:
  void addCard(int number);
  void refreshPeriod();
  void setCountListInfo(const BuyerCounts& counts);
  void setPage(bool next);
  void updateView();
  void showTime();
  void showOffer(int number, const DoubleElevenViewTwoTemplateInfo* period);
  bool isRunning() const;
  void buy(int number);

  DoubleElevenViewTwoTemplateList::Periods periods_;
  bool showsNext_ = false;
  BuyerCounts counts_;
  std::vector<View*> cards_;
  PageDots& dots_;
  CountDownLabel timeLeft_{at<Label>("timeLabel")};
};
