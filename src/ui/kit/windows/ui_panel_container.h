#pragma once
// The tabbed window: most features are pages in it. It covers the scene and shows one group of tabs at a time.
#include <functional>
#include <vector>

#include "ui/kit/windows/base_panel.h"

class TabButton;

class UIPanelContainer : public View {  // globalManager.uiPanelContainer
 public:
  UIPanelContainer();
  void initTabs(const std::vector<int>& group, int tab = 0);  // opens anew, on this tab or on the first
  void addPanel(int tab, BasePanel& panel);                   // a feature's answer when its tab is selected
  void setIndex(int position);                                // selects a tab, from 1
  BasePanel* getCurrentPanel() const;
  int getTabCount() const { return static_cast<int>(tabs_.size()); }
  void close();                                    // with all pages, also those behind other tabs
  void leaveFor(std::function<void()> next = {});  // as the player wishes; asks first if that sends friends home, and closes before `next`
  std::function<void(std::function<void()> leave)> askFirst;
  void changeSceneClose();  // the friends stay open on the way to another map

 private:
  struct TabPanelInfo {
    int tab;
    Ref<TabButton> btn;  // none for a tab that stands alone
    Ref<BasePanel> panel;
    BasePanel* live() const { return panel && !panel->disposed() ? panel.get() : nullptr; }
  };
  TabPanelInfo* find(int tab);
  void select(TabPanelInfo* info);
  void tapTab(int tab);
  void showPage(int tab, BasePanel& panel);
  void updateDots();

  std::vector<TabPanelInfo> tabs_;
  int current_ = 0;  // the selected tab; 0 = none
};

// The way into another feature's screen: a tab, beside those with which it stands, and one of its own pages, from 1. Who has no guild is
// led to the list of guilds. It may have to ask first, as leaveFor does: what is to follow in the window goes into a leaveFor around both.
void openPage(int tab, int page = 0);
void openWindow(const std::vector<int>& group);  // other tabs than usual, on the first of them
