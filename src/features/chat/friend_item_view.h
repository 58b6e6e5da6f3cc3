#pragma once
// A friend in the list: grey while offline, with a bubble for unread messages.
#include "ui/kit/view.h"

class FriendItemView : public View {
 public:
  FriendItemView(int64_t userId, std::function<void()> onSelect, std::function<void()> onGive);
  void setSelected(bool selected);

 private:
  void updateView();
  void updateChatCount();
  void showMenu();
  int64_t userId_;
};
