#pragma once
// Today's ranking by gold bought, across all servers: the prizes for each range of ranks, and the player's own rank.

#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/text/day_count_down.h"
#include "ui/kit/windows/base_panel.h"

class RankCrossRechargePanel : public BasePanel {
 public:
  RankCrossRechargePanel();

 private:
  Ref<Widget> makeRow(int64_t index) const;
  void requestRanking();
  void showRanking();
  void showOwnRank(int rank);
  void showOwnValue();

  int64_t goldBoughtBeforeToday_;
  RowsById rows_;
  DayCountDown timeLeft_;
};
