#pragma once
// The pop-up that lists the awards for each rank or division of a contest.

#include "data/model/goods/rewards.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/pop_up.h"

struct AwardRow {
  std::string caption;
  int medal = 1;  // picture of the medal, from 1 (best) to 5
  Rewards goods;
};

class AwardListPanel : public PopUp {
 public:
  AwardListPanel(const std::string& title, std::vector<AwardRow> awards);
  void hideFormClickContainer() override { dispose(); }

 private:
  std::vector<AwardRow> awards_;
  RowsById rows_;
};

Rewards firstRewards(Rewards goods, size_t maxCount);
