#pragma once
// Invite codes: one page with the player's own code and the rewards for its use, and one for entering a friend's code.
#include "core/events/friends.h"
#include "protocol/invite.h"
#include "ui/kit/windows/pop_up.h"

class InviteFriendsPanel : public PopUp {
 public:
  InviteFriendsPanel();

 private:
  void showTexts();
  void showRewards();
  void showPage(bool isOwnCodePage);
  void updateView(InviteCodeGet inviteCode);
  void shareByLine();
  void shareByFacebook();
  void useCode();
  void claimWelcome();
  InviteCodeGet ownCode_;
};
