#pragma once
// The tabbed window: most features are pages in it. It covers the scene and shows one group of tabs at a time.
#include <functional>
#include <optional>
#include <vector>

#include "ui/kit/windows/base_panel.h"
#include "ui/window_pages.h"

class TabButton;

class UIPanelContainer : public View {  // the only instance is globalManager.uiPanelContainer
 public:
  UIPanelContainer();
  void initTabs(const PanelTab::Group& group,
                std::optional<PanelTab::Id> tab = {});  // opens the window with these tabs, on `tab` or the first one
  void addPanel(PanelTab::Id tab, BasePanel& panel);    // called by a feature when its tab is selected
  void setIndex(int tabNumber);                         // selects a tab, counted from 1
  BasePanel* getCurrentPanel() const;
  int getTabCount() const { return static_cast<int>(tabs_.size()); }
  void close();  // closes all pages, including those of other tabs
  // Closes the window, then calls `next`. If this would send friends out of an open lobby, asks the player first.
  void closeThen(std::function<void()> next = {});
  std::function<void(std::function<void()> leave)> confirmLeaving;
  void changeSceneClose();  // called when the player goes to another map: closes the window, unless it shows the list of friends

 private:
  struct TabPanelInfo {
    PanelTab::Id tab;
    Ref<TabButton> btn;  // nullptr if there is only one tab
    Ref<BasePanel> panel;
    BasePanel* findPanel() const { return panel && !panel->isDisposed() ? panel.get() : nullptr; }
  };
  TabPanelInfo* find(PanelTab::Id tab);
  void select(TabPanelInfo* info);
  void onTabTapped(PanelTab::Id tab);
  void showPage(PanelTab::Id tab, BasePanel& panel);
  void updateDots();

  std::vector<TabPanelInfo> tabs_;
  PanelTab::Id current_{};  // the selected tab; 0 = none
};

// Opens the window with the page's tab and the other tabs of its group: openPage(PanelTab::bag), openPage(GuildPage::bosses). Instead of
// the guild's tab, players without a guild get the list of guilds. Like closeThen(), this may first ask the player, and open the window
// later. For further steps in the window, write: closeThen([] { openPage(page); furtherSteps(); })
void openPage(WindowPage page);
void openWindow(const PanelTab::Group& group);  // opens the window with any group of tabs, on the first tab
