#pragma once
// Lists the titles that players get for achievement points, and the current step of each achievement.
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/view.h"

class ActivityAchievementPanel : public View {
 public:
  ActivityAchievementPanel();

 private:
  void infoUpdate();
  void showTitles();

  RowsById rows_;  // by achievement type
};
