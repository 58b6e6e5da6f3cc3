#pragma once
// The window of the player's own guild: a column of tabs, each with a page that is created when it is first chosen.
#include <map>

#include "ui/kit/windows/base_panel.h"

class TabGroup;

class LeaguePanel : public BasePanel {
 public:
  LeaguePanel();
  void jumpToTab(int page) override;
  void dispose() override;

 private:
  void setTabIndex(int page);
  void showRequestsTab();
  void showGuildList();

  TabGroup& tabGroup_;
  std::map<int, Ref<View>> subViews_;
};
