#pragma once
// The window of the daily dungeons: a tab for each kind, and beside the tabs the selected page.
#include <map>
#include <optional>
#include <vector>

#include "hud/copies/copy_pages.h"
#include "hud/copies/sweep_award_panel.h"
#include "ui/kit/windows/base_panel.h"

class TabGroup;

class SceneTryCopyPanel : public BasePanel {
 public:
  SceneTryCopyPanel();
  void jumpToTab(int page) override;
  void dispose() override;

 private:
  void showPage(CopyPage::Page page);
  void updateLevel();

  TabGroup& tabGroup_;
  std::vector<CopyPage::Page> tabPages_;       // page of each tab
  std::map<CopyPage::Page, Ref<View>> pages_;  // only pages that were shown so far
  std::optional<SweepAwards> sweepAwards_{std::in_place};
};
