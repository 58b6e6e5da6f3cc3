#pragma once
// For a player without a guild: the guilds that there are, six a page, and founding one of his own.
#include <array>

#include "features/guild/league_create_view.h"
#include "protocol/league.h"
#include "ui/kit/windows/base_panel.h"
#include "ui/kit/windows/panel_slot.h"

class LeagueItemView : public View {
 public:
  LeagueItemView();
  void setData(const LeagueListEntry* entry, int place);  // none: an empty row

 private:
  void showApplication();
  void apply();

  LeagueListEntry data_;
};

class LeagueListPanel : public BasePanel {
 public:
  LeagueListPanel();
  void dispose() override;

 private:
  static constexpr int ROWS = 6;

  void listArrived();
  void setPage(int page);
  void turn(int step);
  void refused() { turn(0); }  // he may ask again
  void showOwnGuild();

  std::array<LeagueItemView*, ROWS> rows_{};
  int currentPage_ = 0, totalPages_ = 0;  // from 1; 0: no list has come yet
  PanelSlot<LeagueCreateView> founding_;
};
