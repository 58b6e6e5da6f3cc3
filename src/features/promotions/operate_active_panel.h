#pragma once
// The window of the events that the game's operators set up, with a tab for each event that is running.
#include <vector>

#include "data/static/activities/operate_template.h"
#include "features/promotions/activity_window.h"

class OperateActivePanel : public ActivityWindow {
 public:
  OperateActivePanel();
  void jumpToTab(int kind) override { select(kind); }

 private:
  Ref<OpenPage> getPanel(int kind) override;
  void showHead(int kind) override;

  std::vector<const OperateActiveTemplateInfo*> running_;  // by tab
};
