#pragma once
// The activities of a new server, with a tab for each OpenPageType that runs. Closes when the day ends or other activities begin.
#include <optional>

#include "core/server_time.h"
#include "data/model/activities/open_info.h"
#include "features/promotions/activity_window.h"

class OpenPanel : public ActivityWindow {
 public:
  OpenPanel();
  void jumpToTab(int showType) override;

 private:
  Ref<OpenPage> getPanel(int showType) override;
  void showHeader(int showType) override;
  void showTime(int showType);
  void onProgress(std::optional<int> id);
  void closeIfOutdated();

  OpenInfo::Rows shownRows_;
  ServerTime shownDay_{};  // midnight before the page was opened
};
