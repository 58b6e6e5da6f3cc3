#pragma once
// The pages of the bag. Twenty cells serve them all; places that are still to be bought show a lock.
// A tap on an item raises playerInfo_gridClick, two raise playerInfo_gridDoubleClick.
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
  void tapped(size_t cell);
  void tappedTwice(size_t cell);
  void offerExpansion();
  int placeOf(size_t cell) const;

  std::vector<GoodsInfoGrid*> cells_;
  int currentPage_ = 0;
  int selectPlace_ = -1;
};
