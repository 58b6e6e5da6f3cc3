#pragma once
// Lets the player pick a friend from a list.
#include "data/model/people/friend_list.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/pop_up.h"

class MarryFriendView : public PopUp {
 public:
  using Friends = std::vector<Ref<FriendInfo>>;
  using Picked = std::function<void(const BasePlayerInfo&)>;

  // If `friends` is empty, only shows the text with the key `nobodyKey`. `picked` is not called after `asker` has been closed.
  static void ask(const Owner& asker, Friends friends, std::string_view nobodyKey, Picked picked);
  MarryFriendView(const Owner& asker, Friends friends, Picked picked);
  void hideFormClickContainer() override { dispose(); }

 private:
  Ref<Widget> makeRow(size_t index);
  LifeLine asker_;
  Friends friends_;
  Picked picked_;
  RowsById rows_;
};
