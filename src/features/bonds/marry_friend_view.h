#pragma once
// Lets the player pick a friend from a list.
#include "data/model/people/friend_list.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/pop_up.h"

class MarryFriendView : public PopUp {
 public:
  using Friends = std::vector<Ref<FriendInfo>>;
  using Callback = std::function<void(const BasePlayerInfo&)>;

  // If `friends` is empty, only shows the text with the key `noFriendsKey`. `onPicked` is not called after `owner` has been closed.
  static void letPlayerPick(const Owner& owner, Friends friends, std::string_view noFriendsKey, Callback onPicked);
  MarryFriendView(const Owner& owner, Friends friends, Callback onPicked);
  void hideFormClickContainer() override { dispose(); }

 private:
  Ref<Widget> makeRow(size_t index);
  LifeLine ownerLife_;
  Friends friends_;
  Callback onPicked_;
  RowsById rows_;
};
