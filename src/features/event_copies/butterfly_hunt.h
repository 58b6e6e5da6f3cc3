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

  int expFactor_;
  Ref<View> swarmTip_ = make<View>("yiChuiTipView");
  CountDownLabel swarmCountDown_;
  ScreenPanelSlot<YiChuiRewardView> rewardTable_{*this};
};
