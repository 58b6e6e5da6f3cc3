#pragma once
// The festival's window. Its pages are built when first chosen and live on behind each other.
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
  void listPages();  // of today
  void setTabIndex(int index);
  void jumpToTab(int index);

  std::vector<Page> pages_;
  TabGroup* tabs_ = nullptr;  // none: nothing is on
};
