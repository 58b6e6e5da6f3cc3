#pragma once
// A page of the tabbed window. A feature keeps its page in a PanelSlot{inTab(...)}; closing the window disposes of the page.
#include "ui/kit/view.h"
#include "ui/panel_tab.h"

class BasePanel : public View {
 public:
  explicit BasePanel(std::string_view layout) : View(layout) {}
  virtual void showTab(PanelTab::Id tab) { (void)tab; }  // called when the window shows the panel; some panels serve several tabs
  virtual void jumpToTab(int page) { (void)page; }       // opens one of the panel's own pages, counted from 1
};
