#pragma once
// The window with the events of the first five days after a merge of servers.
#include "features/promotions/activity_window.h"

class CombinedActivePanel : public ActivityWindow {
 public:
  CombinedActivePanel();
  void jumpToTab(int kind) override;

 private:
  Ref<OpenPage> getPanel(int kind) override;
  void showHeader(int kind) override;
};
