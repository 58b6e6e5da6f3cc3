#pragma once
// The lobby of the cross-server contest: its ranking, the stage that it has reached, its rewards, and the button to take part.

#include "features/arena/award_list_panel.h"
#include "features/arena/matching_panel.h"
#include "protocol/contest.h"
#include "ui/kit/rankings/paged_ranking.h"
#include "ui/kit/windows/base_panel.h"
#include "ui/kit/windows/panel_slot.h"

class StarcraftInfoItem : public View {
 public:
  StarcraftInfoItem();
  void setData(const StarcraftRankInfo& player);

 private:
  int64_t userId_ = 0;
};

class StarcraftPanel : public BasePanel {
 public:
  StarcraftPanel();

 private:
  void showCaptions();
  void updateInfo();
  void showProgress(int progress);
  void updateState();
  void showAwards();

  PagedRanking<StarcraftInfoItem, StarcraftRankInfo> ranking_;
  CountDown searchCooldown_;
  PanelSlot<MatchingPanel> search_;  // outlives the page, because it then cancels the search
  ScreenPanelSlot<AwardListPanel> awardList_{*this};
};
