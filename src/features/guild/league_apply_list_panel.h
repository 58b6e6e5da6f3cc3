#pragma once
// The list of guild members who request one item of the warehouse. Officers can hand it out or refuse.
#include "protocol/guild.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/pop_up.h"

class LeagueApplyListItem : public View {
 public:
  explicit LeagueApplyListItem(const LeagueWareHouseUserInfo& user);

 private:
  void showOfficerButtons();
};

class LeagueApplyListPanel : public PopUp {
 public:
  explicit LeagueApplyListPanel(int itemId);
  void hideFormClickContainer() override { dispose(); }

 private:
  void updateView();

  int itemId_;
  std::vector<LeagueWareHouseUserInfo> users_;
  RowsById rows_;  // by index in users_
};
