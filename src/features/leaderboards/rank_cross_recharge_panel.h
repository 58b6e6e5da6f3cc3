#pragma once
// Today's ranking of recharges across all servers: what each band of places wins, and where the player stands.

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

  int64_t beforeToday_;  // of all that the player has recharged
  RowsById rows_;
  DayCountDown clock_;
};
