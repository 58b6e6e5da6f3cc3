#pragma once
// What the warehouse has handed out, the newest first.
#include "protocol/league.h"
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
  std::vector<LeagueWareHouseLogInfo> log_;  // the oldest first
  RowsById rows_;                            // by place in it
};
