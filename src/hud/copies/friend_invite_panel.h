#pragma once
// Lets the player choose an online friend to invite.
#include "ui/kit/people/friend_cards.h"
#include "ui/kit/windows/pop_up.h"

struct FriendInfo;

class FriendInvitePanel : public PopUp {
 public:
  using Invite = std::function<bool(const FriendInfo& player)>;  // returns false if it refused with a message; the list then stays open
  explicit FriendInvitePanel(Invite invite);

 private:
  void offerInvitation(View& card, size_t index);

  Invite invite_;
  std::vector<Ref<FriendInfo>> friends_;
  FriendCards cards_;
};
