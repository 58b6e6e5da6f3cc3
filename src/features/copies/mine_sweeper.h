#pragma once
// The mine sweeper: its page, its panel inside, and the table of what each score brings.
#include "hud/copies/copy_follow_panel.h"
#include "ui/kit/windows/panel_slot.h"

class SceneTryCopyMineSweeperPanel : public View {
 public:
  SceneTryCopyMineSweeperPanel();

 private:
  void updateCount();
};

class MineSweeperRewardView : public PopUp {
 public:
  MineSweeperRewardView();
  void hideFormClickContainer() override { dispose(); }

 private:
  void showDay(int day);
};

class CopyMineSweeperFollowPanel : public CopyFollowPanel {
 public:
  CopyMineSweeperFollowPanel();

 private:
  void updateScore();
  void update();

  PanelSlot<MineSweeperRewardView> rewards_;
};

void addMineSweeper();  // all this, the result and the red dot
