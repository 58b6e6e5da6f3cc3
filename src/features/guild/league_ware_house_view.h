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
  void dispose() override;  // also closes its pop-ups

 private:
  void showSettingsButton();

  RowsById rows_;
  PanelSlot<LeagueApplyListPanel> applications_{onStack({.dimmed = false})};
  PanelSlot<LeagueContributionView> settings_{onStack({.dimmed = false})};
  PanelSlot<LeagueHistoryView> history_{onStack({.dimmed = false})};
};
