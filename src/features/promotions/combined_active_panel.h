#pragma once
// The activities for players of merged servers, during the first five days.
#include "features/promotions/activity_window.h"

class CombinedActivePanel : public ActivityWindow {
 public:
  CombinedActivePanel();
  void jumpToTab(int kind) override;

 private:
  Ref<OpenPage> getPanel(int kind) override;
  void showHead(int kind) override;
};
