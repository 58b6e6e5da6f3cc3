#pragma once
// A daily activity: how often it was done, its points, and a button that leads to it.
#include "data/static/activities/activity_template.h"
#include "ui/kit/view.h"

class ActivityItem : public View {
 public:
  explicit ActivityItem(const ActivityTemplateInfo& info);
  static bool isComplete(const ActivityTemplateInfo& info);
  bool hasReopened() const { return isMarkedComplete_ && !isComplete(info_); }

 private:
  void updateInfo();
  void showUpdate();  // marks the activity while its rewards are doubled
  void openActivity();

  const ActivityTemplateInfo& info_;
  bool isMarkedComplete_ = false;
};
