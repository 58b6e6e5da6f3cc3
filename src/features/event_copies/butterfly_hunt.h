#pragma once
// Inside the butterfly hunt: the score, what was caught, the next tier, and when the next swarm comes.
#include "features/event_copies/butterfly_rewards.h"
#include "hud/copies/copy_follow_panel.h"
#include "ui/kit/windows/panel_slot.h"

class CopyYiChuiFollowPanel : public CopyFollowPanel {
 public:
  CopyYiChuiFollowPanel();
  void dispose() override;

 private:
  void yiChuiInfoUpdate();
  void showNextTier();
  void yiChuiMonTimeUpdate();

  int expTimes_;  // 2 while it is doubled
  Ref<View> tip_ = make<View>("yiChuiTipView");
  CountDownLabel swarm_;
  PanelSlot<YiChuiRewardView> table_;
};
