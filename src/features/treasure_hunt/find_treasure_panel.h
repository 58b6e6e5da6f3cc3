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
  void dispose() override;

 private:
  void update();
  void nextLayer();
  void askSweep();
  void saodangAwardUpdate(const std::vector<GoodsCount>& goods) { award_.open(goods); }

  int previewOf_ = 0;  // difficulty whose rewards are shown; 0 = none yet
  PanelSlot<FindTreasureSDAwardPanel> award_;
};
