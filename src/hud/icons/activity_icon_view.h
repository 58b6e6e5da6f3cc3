#pragma once
// The icons of all events that are announced or running. They extend the row of quick icons (for mail, requests and the like) to the left.
// Icons that would cover the task list go into a row below.
#include <vector>

#include "data/model/activities/activity_icon_list.h"
#include "hud/icons/activity_icon_item.h"

class ActivityIconView : public Widget {
 public:
  ActivityIconView();

 private:
  void addAll();
  void addIcon(const Ref<ActivityIconInfo>& info);
  void removeIcon(const Ref<ActivityIconInfo>& info);
  void updatePositions();
  void onQuickIconsChange(int quickIconCount);
  std::vector<Ref<ActivityIconItem>> itemList_;
  int quickIconCount_ = 0;
};
