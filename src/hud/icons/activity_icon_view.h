#pragma once
// An icon for each event that the server has announced or that runs, to the left of the quick icons and, before they reach the tasks, below
// them.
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
  void closeUp();
  void makeRoom(int quickIcons);
  std::vector<Ref<ActivityIconItem>> itemList_;
  int quickIcons_ = 0;
};
