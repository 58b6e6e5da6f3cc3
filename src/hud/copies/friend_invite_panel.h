#pragma once
// The friends who are here, of whom one is to be invited.
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/pop_up.h"

struct FriendInfo;

class FriendInvitePanel : public PopUp {
 public:
  using Invite = std::function<bool(const FriendInfo& whom)>;  // false: refused with a word, and the list stays
  explicit FriendInvitePanel(Invite invite);

 private:
  Ref<Widget> buildRow(size_t first);
  void select(View& card);

  Invite invite_;
  std::vector<Ref<FriendInfo>> friends_;
  RowsById rows_;
  WeakRef<View> selected_;
};
