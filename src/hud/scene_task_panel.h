#pragma once
// The task tracker at the left edge of the screen. Lists accepted tasks, available tasks and daily activities below the main task.
#include <vector>

#include "hud/chores/chore_table.h"
#include "hud/scene_task_item_view.h"
#include "ui/kit/controls/rows_by_id.h"

class SceneTaskPanel : public View {
 public:
  SceneTaskPanel();

 private:
  void firstUpdate();
  void resetView();  // updates the list after a short pause, because changes come in bursts
  void onChoresChange();
  void onNpcPanel(bool isShown);
  void updateInfo();
  void showMainTask(const TaskTemplateInfo* row);
  Ref<Widget> buildRow(int64_t id);
  void fillRow(View& row, int64_t id);
  void updateListSize();
  void followTask(SceneTaskItemView& item);
  void itemTouchHandler(View& item);
  void showList(bool shown);
  void reConnect();  // called when the hero leaves the game or the connection is lost
  Ref<SceneTaskItemView> mainTask_;
  RowsById rows_{at<ListView>("itemList"), [this](int64_t id) { return buildRow(id); }};
  std::vector<OpenChore> chores_;
  WeakRef<View> currentItem_;
  bool isOutdated_ = false;  // updateInfo() will be called soon
  bool isShow_ = true;
};
