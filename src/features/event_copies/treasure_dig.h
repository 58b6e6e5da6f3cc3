/*
 * Declares the panel that follows the player's dig and the ranking window that it owns and opens
 * on a tap.
 */
#pragma once
// The treasure dig: players compete for the most copper.
#include "hud/copies/copy_follow_panel.h"
#include "protocol/event_copies.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/panel_slot.h"

class CopyTanBaoRankPanel : public PopUp {
 public:
  CopyTanBaoRankPanel();
  void hideFormClickContainer() override { dispose(); }

 private:
  void rankUpdate();

  // Declared before rows_, whose row builder reads this list by index.
  std::vector<TbRank::Digger> diggers_;
  RowsById rows_;
};

class CopyTanBaoFollowPanel : public CopyFollowPanel {
 public:
  CopyTanBaoFollowPanel();

 private:
  void tanbaoInfoUpdate();

  int expFactor_;
  ScreenPanelSlot<CopyTanBaoRankPanel> ranking_{*this};
};

class Game;
void addTreasureDig(Game& game);
