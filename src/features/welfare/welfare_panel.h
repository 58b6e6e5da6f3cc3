// The welfare centre: a column of tabs, and beside it the view of the selected tab. A view is built when it is first shown, and then kept.
#pragma once
#include <map>

#include "ui/kit/windows/base_panel.h"

class TabGroup;

class WelfarePanel : public BasePanel {
 public:
  WelfarePanel();
  void jumpToTab(int page) override;

 private:
  void showOfferedTabs();
  void setTabIndex(int page);

  TabGroup& tabs_;
  std::map<int, Ref<View>> subViews_;
};
