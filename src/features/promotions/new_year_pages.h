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
  void startDay();
  void onWishBoard();
  void updateView();
  void addWish(Prize prize);
  void removeWish(size_t index);
  void confirmWishes();

  std::vector<BaseGrid*> poolCells_, wishCells_;
  std::array<std::optional<Prize>, NewYearTemplateInfo::WISH_COUNT> wishes_;
  std::vector<int> pickedPositions_;  // positions in the pool, in the order of picking
  bool isConfirmed_ = false;
  CountDownLabel untilMidnight_{at<Label>("leftLabel")};
};
