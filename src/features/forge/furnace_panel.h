#pragma once
// The forge, where the player improves equipment: a column of tabs, and beside it the content of the chosen tab.
#include <map>

#include "features/forge/forge_tab.h"
#include "ui/kit/windows/base_panel.h"

class TabGroup;

class FurnacePanel : public BasePanel {
 public:
  FurnacePanel();
  void jumpToTab(int tabNumber) override;  // the caller checks whether this tab is open to the player
  void dispose() override;

 private:
  void setIndex(int tabNumber);
  void updateLevel();
  void popDataUpdate();
  void furnaceidClickHandler(const Ref<GoodsInfo>& goods);

  TabGroup& tabGroup_;
  std::map<int, Ref<ForgeTab>> subViews_;  // by tab number; each view is made when its tab is first chosen
  ForgeTab* currentTab_ = nullptr;
};
