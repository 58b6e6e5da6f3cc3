#pragma once
// What a sweep has brought. A screen that offers sweeps has a member SweepAwards.
#include "core/goods_count.h"
#include "ui/kit/windows/panel_slot.h"

class SceneCopySweepAwardPanel : public PopUp {
 public:
  explicit SceneCopySweepAwardPanel(std::vector<GoodsCount> goods);

 private:
  void addCells();
  std::vector<GoodsCount> goods_;
};

class SweepAwards : public Owner {  // shows each sweep's goods as long as it lives
 public:
  SweepAwards();
  ~SweepAwards() { panel_.close(); }

 private:
  void show(const std::vector<GoodsCount>& goods) { panel_.reopen(goods); }
  PanelSlot<SceneCopySweepAwardPanel> panel_{onStack({.dimmed = false})};
};
