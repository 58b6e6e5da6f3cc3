#pragma once
// The window of the daily dungeons: a tab for each kind, and beside the tabs the selected page.
#include <map>
#include <optional>
#include <vector>

#include "hud/copies/sweep_award_panel.h"
#include "ui/kit/windows/base_panel.h"

class TabGroup;

class SceneTryCopyPanel : public BasePanel {
 public:
  SceneTryCopyPanel();
  void jumpToTab(int page) override;
  void dispose() override;

 private:
  void showPage(int page);
  void updateLevel();

  TabGroup& tabGroup_;
  std::vector<int> tabPages_;       // page number of each tab
  std::map<int, Ref<View>> pages_;  // by page number; only pages that were shown so far
  std::optional<SweepAwards> sweepAwards_{std::in_place};
};
