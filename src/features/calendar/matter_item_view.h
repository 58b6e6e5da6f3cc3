#pragma once
// An event of the calendar, with its state at a given time of the day.
#include "data/static/activities/matter_template.h"
#include "ui/kit/view.h"

class MatterItemView : public View {
 public:
  MatterItemView(const MatterTemplateInfo& info, int64_t timeOfDaySeconds);
  void setSelected(bool isSelected) { show("selectLight", isSelected); }

 private:
  void showIcon();
  void showState(int64_t timeOfDaySeconds);
  void showDouble();

  const MatterTemplateInfo& info_;
};
