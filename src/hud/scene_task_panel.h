#pragma once
// The tracker at the left edge: the tasks that the player has, those that can be taken, then the chores of the day.
// The main task stands above the list.
#include <vector>

#include "hud/chores/chore_table.h"
#include "hud/scene_task_item_view.h"

class SceneTaskPanel : public View {
 public:
  SceneTaskPanel();

 private:
  void firstUpdate();
  void resetView();  // soon: changes come in bursts
  void choresUpdate();
  void npcShown(bool speaks);
  void tick();
  void updateInfo();
  void clearItem();
  void addItem(Ref<TaskItemInfo> task, const TaskTemplateInfo& row);
  void layout();
  void itemTouchHandler(View& item);
  void showList(bool shown);
  void reConnect();
  std::vector<Ref<SceneTaskItemView>> itemList_;
  std::vector<OpenChore> chores_;
  std::vector<Ref<View>> choreItems_;
  WeakRef<View> currentItem_;
  int count_ = 0;  // frames since the last change
  bool isShow_ = true;
};
