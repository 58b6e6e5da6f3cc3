#pragma once
// The wishing pool, in which stars gather, and the pop-up that sells an award from one of three prize pools for stars or gold.
#include "features/home/building_panel.h"
#include "features/home/home_info.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/windows/panel_slot.h"

class BaseGrid;

class BaseWishAwardPanel : public PopUp {
 public:
  explicit BaseWishAwardPanel(int pool);

 private:
  void select(int slotNumber);
  void wish();
  int pool_, price_, needStar_, selectGood_ = 0;
  std::map<int, BaseGrid*> cells_;  // by slot number
};

class WishPanel : public BuildingPanel {
 public:
  WishPanel();
  void showAwards(int pool);

 private:
  void updateStars();
  void collect();
  CountDownLabel nextStarCountDown_;
  ScreenPanelSlot<BaseWishAwardPanel> awards_{*this};
};
