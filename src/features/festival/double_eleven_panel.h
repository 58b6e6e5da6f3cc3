#pragma once
// The window of the shopping festival. Each page is built when it is first selected, and then kept.
#include <vector>

#include "ui/kit/windows/pop_up.h"
#include "ui/kit/windows/tab_group.h"

class DoubleElevenPanel : public PopUp {
 public:
  DoubleElevenPanel();
  void dispose() override;

 private:
  struct Page {
    std::string_view key;
    Ref<View> (*build)();
    Ref<View> view = {};
  };
  static std::vector<Page> pagesOfToday();
  void refreshTabs();
  void showTabs(int selectedTab);
  void setTabIndex(int tabNumber);
  void jumpToTab(int tabNumber);

  std::vector<Page> pages_;
  TabGroup* tabs_ = nullptr;  // nullptr while no page is open
};
