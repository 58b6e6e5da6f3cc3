#pragma once
// The reward for a certain number of invited friends.
#include "core/events/social.h"
#include "ui/kit/view.h"

struct InviteFriendsTemplateInfo;

class InviteFriendsItem : public View {
 public:
  InviteFriendsItem(const InviteFriendsTemplateInfo& tier, int index);  // index: among the tiers, from 0

 private:
  void setUpdate(InviteCode own);
  void claim();
  const InviteFriendsTemplateInfo& tier_;
  int index_;
  int state_;  // InviteCodeGet::State
};

// Also used on the page for invited players.
void showInviteAwards(View& view, std::string_view places, const InviteFriendsTemplateInfo& reward);  // in "places1" to "places3"
void showInviteClaim(View& view, std::string_view button, int state);
