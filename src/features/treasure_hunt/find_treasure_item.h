#pragma once
// A card of the treasure hunt: face down, open with a chest or a monster to be dealt with, or done.
#include "ui/kit/view.h"

class FindTreasureItem : public View {
 public:
  explicit FindTreasureItem(int index);  // `index` is counted from 1

 private:
  void update();
  void showContent(int monsterId, bool chest);
  void tapped();
  void open();

  int index_;
  int shown_ = 0;  // id of the monster whose figure is shown
};
