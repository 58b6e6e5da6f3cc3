#pragma once
// The war of three camps: the state of each camp, the ranking of players, and the player's rewards.
#include "hud/copies/copy_follow_panel.h"
#include "protocol/event_copies.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/panel_slot.h"

class YuanGuRankPanel : public PopUp {
 public:
  YuanGuRankPanel();
  void hideFormClickContainer() override { dispose(); }

 private:
  void rankInfoUpdate();
  void updateView();

  std::vector<YuanGuRankPlayerInfo> players_;
  RowsById rows_;
};

class YuanGuFollowPanel : public CopyFollowPanel {
 public:
  YuanGuFollowPanel();

 private:
  void updateView();

  ScreenPanelSlot<YuanGuRankPanel> ranking_{*this, onStack({.dimmed = false})};
};

class YuanGuResultPanel : public PopUp {
 public:
  explicit YuanGuResultPanel(const CampwarAward& award);
  bool canOpenByItself() const override { return true; }
};
