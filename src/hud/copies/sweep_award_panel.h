#pragma once
// Shows the goods gained by a sweep. A screen that offers sweeps has a member of type SweepAwards.
#include "core/goods_count.h"
#include "ui/kit/windows/panel_slot.h"

class SceneCopySweepAwardPanel : public PopUp {
 public:
  explicit SceneCopySweepAwardPanel(std::vector<GoodsCount> goods);

 private:
  void addCells();
  std::vector<GoodsCount> goods_;
};

class SweepAwards : public Owner {  // opens the panel after each sweep for as long as this object exists
 public:
  SweepAwards();
  ~SweepAwards() { panel_.close(); }

 private:
  void show(const std::vector<GoodsCount>& goods) { panel_.reopen(goods); }
  PanelSlot<SceneCopySweepAwardPanel> panel_{onStack({.dimmed = false})};
};
