#pragma once
// A card of the treasure hunt: face down, open with a chest or a monster to be dealt with, or done.
#include "ui/kit/view.h"

class FindTreasureItem : public View {
 public:
  explicit FindTreasureItem(int cardNumber);  // `cardNumber` is counted from 1

 private:
  void update();
  void showContent(int monsterId, bool isChest);
  void onTapCard();
  void open();

  int cardNumber_;
  int shownMonsterId_ = 0;
};
