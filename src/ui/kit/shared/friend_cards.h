#pragma once
// Players as cards, two to a line of a list. One is highlighted: the first, or the one that was touched last.
#include "data/model/hero/player_info.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/view.h"

class FriendCards {
 public:
  using Finish = std::function<void(View& card, size_t index)>;  // gives a card its button
  FriendCards(ListView& list, Finish finish);
  void show(std::vector<Ref<BasePlayerInfo>> players);

 private:
  Ref<Widget> buildRow(size_t first);
  void select(View& card);

  Finish finish_;
  std::vector<Ref<BasePlayerInfo>> players_;
  RowsById rows_;
  WeakRef<View> selected_;
};
