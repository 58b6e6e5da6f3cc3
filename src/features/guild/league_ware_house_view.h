/*
 * A window of item rows, with one panel slot each for applications, settings and history. A row
 * stores just its item id.
 */
#pragma once
// The guild's warehouse: its items, which members can request.
#include "features/guild/league_apply_list_panel.h"
#include "features/guild/league_contribution_view.h"
#include "features/guild/league_history_view.h"
#include "ui/kit/windows/panel_slot.h"

class LeagueWareHouseItem : public View {
 public:
  LeagueWareHouseItem(int itemId, std::function<void()> showDetails);

 private:
  void reflesh();
  void requestItem();

  int itemId_;
};

class LeagueWareHouseView : public View {
 public:
  LeagueWareHouseView();

 private:
  void showSettingsButton();

  RowsById rows_;
  // Built after rows_, whose row factory refers to it, so the factory may use this slot only from
  // a tap handler.
  ScreenPanelSlot<LeagueApplyListPanel> applications_{*this, onStack({.dimmed = false})};
  ScreenPanelSlot<LeagueContributionView> settings_{*this, onStack({.dimmed = false})};
  ScreenPanelSlot<LeagueHistoryView> history_{*this, onStack({.dimmed = false})};
};
