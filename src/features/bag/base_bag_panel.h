#pragma once
// The pages of the bag. All pages share twenty cells; slots that the player has not bought yet show a lock. A tap on an item dispatches
// the event playerInfo_gridClick, a double tap the event playerInfo_gridDoubleClick.
#include <vector>

#include "ui/kit/view.h"

class GoodsInfoGrid;

class BaseBagPanel : public View {
 public:
  BaseBagPanel();

 private:
  void addCells();
  void addPageMarks();
  void setPageIndex(int page);
  void updateCells();
  void onTapCell(size_t cell);
  void onDoubleTapCell(size_t cell);
  void offerExpansion();
  int slotOfCell(size_t cell) const;

  std::vector<GoodsInfoGrid*> cells_;
  int currentPage_ = 0;
  int selectPlace_ = -1;
};
