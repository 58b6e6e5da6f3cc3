#pragma once
// The board of the treasure hunt, where players turn over cards: sixteen on each of ten layers.
#include "core/goods_count.h"
#include "ui/kit/windows/base_panel.h"
#include "ui/kit/windows/panel_slot.h"

class FindTreasureSDAwardPanel : public PopUp {
 public:
  explicit FindTreasureSDAwardPanel(const std::vector<GoodsCount>& goods);
};

class FindTreasurePanel : public BasePanel {
 public:
  FindTreasurePanel();

 private:
  void update();
  void askForNextLayer();
  void askToSweep();
  void saodangAwardUpdate(const std::vector<GoodsCount>& goods) { sweepRewards_.open(goods); }

  int previewedDifficulty_ = 0;  // its rewards are shown; 0 = none yet
  ScreenPanelSlot<FindTreasureSDAwardPanel> sweepRewards_{*this};
};
