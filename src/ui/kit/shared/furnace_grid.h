#pragma once
// A cell with "3/5" below it: what the player holds of its item, and what is needed. It follows the bag by itself.
#include "ui/kit/cells/goods_info_grid.h"

class FurnaceGrid : public GoodsInfoGrid {
 public:
  FurnaceGrid();
  void setNeedCounts(int need);             // -1: nothing is needed
  void showNeed(int templateId, int need);  // an item that the tables lack empties the cell
  void clear();

 private:
  void updateCount();
  int needCount_ = -1;
  Ref<Label> label_ = make<RimLabel>();
};
