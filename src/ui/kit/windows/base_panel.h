#pragma once
// A page of the tabbed window. Its feature keeps it in a PanelSlot{inTab(...)}; the window disposes of it when it closes.
#include "ui/kit/view.h"

class BasePanel : public View {
 public:
  explicit BasePanel(std::string_view layout) : View(layout) {}
  virtual void showTab(int tab) { (void)tab; }      // the window shows it, under this tab; some panels serve several
  virtual void jumpToTab(int page) { (void)page; }  // a page of its own, from 1
};
