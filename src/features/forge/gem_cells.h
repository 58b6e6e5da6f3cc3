#pragma once
#include "ui/kit/cells/base_grid.h"
#include "ui/kit/view.h"

// A place of the equipment, with the level that all its gems have reached. Gems belong to the place, whatever is worn there.
class BaoshiStoneItemView : public BaseGrid {
 public:
  void showPlace(int place);

 private:
  Ref<Label> levelLabel_;
};

// One of the three gems of a place.
class BaoshiItemView : public View {
 public:
  explicit BaoshiItemView(int index);  // from 1
  void setPlace(int place);
  void slideFrom(Point offset);

 private:
  int index_;
};
