#pragma once
// Shows players as cards, two to each row of a list. The card that was tapped most recently is highlighted; at first, the first card.
#include "data/model/hero/player_info.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/view.h"

class FriendCards {
 public:
  using AddButton = std::function<void(View& card, size_t index)>;
  FriendCards(ListView& list, AddButton addButton);
  void show(std::vector<Ref<BasePlayerInfo>> players);

 private:
  Ref<Widget> buildRow(size_t first);
  void select(View& card);

  AddButton addButton_;
  std::vector<Ref<BasePlayerInfo>> players_;
  RowsById rows_;
  WeakRef<View> selected_;
};
