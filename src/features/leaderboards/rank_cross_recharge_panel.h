#pragma once
// Today's ranking by gold bought, across all servers: the prizes for each range of ranks, and the player's own rank.

#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/text/day_count_down.h"
#include "ui/kit/windows/base_panel.h"

class RankCrossRechargePanel : public BasePanel {
 public:
  RankCrossRechargePanel();

 private:
  Ref<Widget> makeRow(size_t index) const;
  void rankAgain();
  void takeReply();
  void showOwnRank(int rank);
  void showOwnValue();

  int64_t beforeToday_;  // all gold that the player had bought before today
  RowsById rows_;
  DayCountDown clock_;
};
