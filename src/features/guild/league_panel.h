#pragma once
// The window of the own guild: a column of tabs, and the page of each, which is built when it is first chosen.
#include <map>

#include "ui/kit/windows/base_panel.h"

class TabGroup;

class LeaguePanel : public BasePanel {
 public:
  enum Page { info = 1, members, skill, bosses, shop, wareHouse, requests };

  LeaguePanel();
  void jumpToTab(int page) override;
  void dispose() override;

 private:
  void setTabIndex(int page);
  void followJob();
  void showGuildList();

  TabGroup& tabGroup_;
  std::map<int, Ref<View>> subViews_;
};
