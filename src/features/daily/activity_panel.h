#pragma once
// Today's activity points with their five chests, the activities that earn them, and the achievements.
#include <array>

#include "core/server_time.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/effects/effect.h"
#include "ui/kit/windows/base_panel.h"
#include "ui/kit/windows/tab_group.h"

class ActivityPanel : public BasePanel {
 public:
  ActivityPanel();
  void jumpToTab(int category) override;

 private:
  void refreshOnNewDay();
  void showCategory(int category);
  void awardUpdate();

  TabGroup& categories_;
  RowsById rows_;
  int category_ = 0;
  ServerTime shownDay_{};  // midnight before the rows were built
  std::array<WeakRef<Effect>, 5> chestGlows_;
};
