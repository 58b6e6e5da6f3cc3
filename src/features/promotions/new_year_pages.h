#pragma once
// The two pages of the new year's event.
#include <array>
#include <optional>
#include <vector>

#include "data/static/activities/operate_template.h"
#include "engine/scene/label.h"
#include "features/promotions/activity_window.h"
#include "protocol/promotions.h"
#include "ui/kit/text/count_down_label.h"

class BaseGrid;

// The player hands in gifts, which fill a bar with five marks.
class NewSpringOne : public OpenPage {
 public:
  NewSpringOne();

 private:
  void updateView();
};

// Each day the player makes three wishes out of a pool of ten prizes.
class NewSpringTwo : public OpenPage {
 public:
  NewSpringTwo();

 private:
  using Prize = NewYearWishInfo::Prize;
  void beginDay();
  void boardUpdate();
  void updateView();
  void wish(Prize prize);
  void takeBack(size_t place);
  void confirm();

  std::vector<BaseGrid*> poolCells_, wishCells_;
  std::array<std::optional<Prize>, NewYearTemplateInfo::WISHES> wishes_;
  std::vector<int> picked_;  // positions in the pool, in the order of picking
  bool fixed_ = false;
  CountDownLabel untilMidnight_{at<Label>("leftLabel")};
};
