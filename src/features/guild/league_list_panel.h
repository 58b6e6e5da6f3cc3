#pragma once
// For players without a guild: a list of all guilds, six per page, and a button to found a new one.
#include <array>

#include "features/guild/league_create_view.h"
#include "protocol/guild.h"
#include "ui/kit/windows/base_panel.h"
#include "ui/kit/windows/panel_slot.h"

class LeagueItemView : public View {
 public:
  LeagueItemView();
  void setData(const GuildListEntry* entry, int rank);  // nullptr hides the row

 private:
  void showApplication();
  void apply();

  GuildListEntry data_;
};

class LeagueListPanel : public BasePanel {
 public:
  LeagueListPanel();

 private:
  static constexpr int ROWS_PER_PAGE = 6;

  void onListArrived();
  void setPage(int page);
  void turnPage(int step);
  void onRefused() { turnPage(0); }  // shows the button again, so that the player can apply once more
  void showOwnGuild();

  std::array<LeagueItemView*, ROWS_PER_PAGE> rows_{};
  int currentPage_ = 0;  // counted from 1; 0 before the list has arrived
  int totalPages_ = 0;
  ScreenPanelSlot<LeagueCreateView> createView_{*this};
};
