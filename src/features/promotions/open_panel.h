#pragma once
// The activities of a new server, a tab for each show type that runs. It closes at every hour, when they are selected anew.
#include <optional>

#include "features/promotions/activity_window.h"

class OpenPanel : public ActivityWindow {
 public:
  OpenPanel();
  void jumpToTab(int showType) override;

 private:
  Ref<OpenPage> getPanel(int showType) override;
  void showHead(int showType) override;
  void showTime(int showType);
  void progressUpdate(std::optional<int> id);
  void closeWindow();
};
