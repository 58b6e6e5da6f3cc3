#pragma once
// The panel inside the butterfly hunt: the score, the catches, the next tier of rewards, and the time until the next swarm.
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

  int expTimes_;  // factor for experience: 2 while it is doubled
  Ref<View> tip_ = make<View>("yiChuiTipView");
  CountDownLabel swarm_;
  PanelSlot<YiChuiRewardView> table_;
};
