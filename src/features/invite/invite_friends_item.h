#pragma once
// The reward for a certain number of invited friends.
#include "core/events/friends.h"
#include "protocol/invite.h"
#include "ui/kit/view.h"

struct InviteFriendsTemplateInfo;

class InviteFriendsItem : public View {
 public:
  InviteFriendsItem(const InviteFriendsTemplateInfo& tier, int number);  // `number`: of the tier, counted from 1

 private:
  void setUpdate(InviteCodeGet inviteCode);
  void claim();
  const InviteFriendsTemplateInfo& tier_;
  int number_;
  InviteCodeGet::State claimState_;
};

// The page for invited players also uses these two functions. showInviteAwards() shows up to three rewards: with `namePrefix` = "cell", in
// the children "cell1" to "cell3". showInviteClaim() updates the button that claims them.
void showInviteAwards(View& view, std::string_view namePrefix, const InviteFriendsTemplateInfo& reward);
void showInviteClaim(View& view, std::string_view button, InviteCodeGet::State state);
