#pragma once
// The panel inside the purgatory tower: the floor, its copper and its clock, and how fast the player must win to jump up five floors.
#include "core/events/copies.h"
#include "hud/copies/copy_follow_panel.h"
#include "ui/kit/text/time_add_label.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/panel_slot.h"

class CopyLYTipView : public PopUp {
 public:
  CopyLYTipView(int seconds, int floor);
  const int targetFloor;

 private:
  CountDownLabel countDown_;
};

class CopyLYFollowPanel : public CopyFollowPanel {
 public:
  CopyLYFollowPanel();
  void dispose() override;

 private:
  void refreshFloor();
  void offerLeap();
  void refreshLeavePrompt();
  void showResult(const std::optional<TowerResult>& run);

  TimeAddLabel copperLabel_, totalCopper_;
  ScreenPanelSlot<CopyLYTipView> leapTip_;
  WeakRef<Alert> leavePrompt_;
};
