#pragma once
// Raising the hall, and the friends whose trees can be watered.
#include <vector>

#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/pop_up.h"

class HomeLevelUpPanel : public PopUp {
 public:
  HomeLevelUpPanel();

 private:
  void upgrade();
};

class HomeFriendListPanel : public PopUp {
 public:
  explicit HomeFriendListPanel(std::vector<int64_t> friends);

 private:
  Ref<Widget> makeRow(int64_t userId);
  void waterAll();
  RowsById rows_;
};
