#pragma once
// The mine sweeper, a dungeon in which players clear mines: its page, the panel shown inside, and the table of rewards for each score.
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
  void refreshMines();

  ScreenPanelSlot<MineSweeperRewardView> rewards_{*this};
};

void addMineSweeper();  // adds the page, the panel, the messages, the result and the red dot
