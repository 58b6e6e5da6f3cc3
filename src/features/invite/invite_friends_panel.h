#pragma once
// Invite codes: on one page the player's own, with the rewards for those who came by it; on the other the place for a friend's.
#include "core/events/social.h"
#include "ui/kit/windows/pop_up.h"

class InviteFriendsPanel : public PopUp {
 public:
  InviteFriendsPanel();

 private:
  void showTexts();
  void showRewards();
  void showPage(bool own);
  void updateView(InviteCode own);
  void shareByLine();
  void shareByFacebook();
  void useCode();
  void claimWelcome();
  InviteCode own_;
};
