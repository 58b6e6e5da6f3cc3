#pragma once
// The window of the events that the game's operators set up, with a tab for each event that is running.
#include <vector>

#include "data/static/activities/operate_template.h"
#include "features/promotions/activity_window.h"

class OperateActivePanel : public ActivityWindow {
 public:
  OperateActivePanel();
  void jumpToTab(int kind) override { selectTabOfKind(kind); }

 private:
  Ref<OpenPage> getPanel(int kind) override;
  void showHeader(int kind) override;

  std::vector<const OperateActiveTemplateInfo*> runningRows_;  // by tab
};
