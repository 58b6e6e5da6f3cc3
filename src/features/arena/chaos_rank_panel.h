#pragma once
// The ranking of the chaos battle, and the awards of its season.

#include "protocol/chaos.h"
#include "ui/kit/rankings/paged_ranking.h"
#include "ui/kit/windows/pop_up.h"

class ChaosRankItemView : public View {
 public:
  ChaosRankItemView();
  void setData(const RankInfo3V3::Row& row);
};

class ChaosRankPanel : public PopUp {
 public:
  ChaosRankPanel();
  void updateRank(RankInfo3V3 page);

 private:
  void showCaptions();
  void showTiers();

  PagedRanking<ChaosRankItemView, RankInfo3V3::Row> ranking_;
  ChaosRankItemView& own_;
};
