#pragma once
#include "ui/kit/cells/base_grid.h"
#include "ui/kit/view.h"

// An equipment slot, with the level that all its gems have reached. Gems belong to the slot, whatever is worn there.
class BaoshiStoneItemView : public BaseGrid {
 public:
  void showSlot(int slot);

 private:
  Ref<Label> levelLabel_;
};

// One of the three gems that belong to an equipment slot.
class BaoshiItemView : public View {
 public:
  explicit BaoshiItemView(int gemNumber);
  void setPlace(int slot);
  void slideFrom(Point offset);

 private:
  int gemNumber_;
};
