#pragma once
// The items that the guild's warehouse has handed out, newest first.
#include "protocol/guild.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/pop_up.h"

class LeagueHistoryItem : public View {
 public:
  explicit LeagueHistoryItem(const LeagueWareHouseLogInfo& entry);
};

class LeagueHistoryView : public PopUp {
 public:
  LeagueHistoryView();
  void hideFormClickContainer() override { dispose(); }

 private:
  std::vector<LeagueWareHouseLogInfo> log_;  // oldest first
  RowsById rows_;                            // by index in log_
};
