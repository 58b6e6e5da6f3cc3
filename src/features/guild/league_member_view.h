#pragma once
// The list of guild members, with the actions that an officer has for each.
#include "features/guild/league_member_actions.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/panel_slot.h"

class LeagueMemberItemView : public View {
 public:
  LeagueMemberItemView(int64_t userId, std::function<void()> onTapped);

 private:
  void updateView();

  int64_t userId_;
};

class LeagueMemberView : public View {
 public:
  LeagueMemberView();

 private:
  void showMembers();
  void requestChangedList();
  void onKicked(int64_t userId) { rows_.remove(userId); }
  void showActions(int64_t userId);

  RowsById rows_;
  ScreenPanelSlot<LeagueMemberActions> actions_{*this};
};
