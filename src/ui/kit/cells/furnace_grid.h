#pragma once
// A cell with a text such as "3/5" below it: the player has 3 of the item and needs 5. The text is updated when the bag changes.
#include "ui/kit/cells/goods_info_grid.h"

class FurnaceGrid : public GoodsInfoGrid {
 public:
  FurnaceGrid();
  void setNeedCounts(int need);             // -1 hides the text
  void showNeed(int templateId, int need);  // an unknown item empties the cell
  void clear();

 private:
  void updateCount();
  int needCount_ = -1;
  Ref<Label> label_ = make<RimLabel>();
};
