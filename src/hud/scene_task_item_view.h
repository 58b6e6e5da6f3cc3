#pragma once
// A task in the tracker, with its goal and progress. A tap leads the player to the next step.
#include <functional>

#include "data/model/tasks/task_item_info.h"
#include "ui/kit/view.h"

class Effect;
struct TaskTemplateInfo;

class SceneTaskItemView : public View {
 public:
  explicit SceneTaskItemView(std::function<void(SceneTaskItemView&)> touched);
  void fill(const TaskTemplateInfo& row);  // shows an accepted task, or one that can be accepted
  // Marks the row as the main task. A finger points at it for a while, and again whenever the player stands idle, each time after a longer
  // pause.
  void setMain();
  bool leadToNextStep();  // returns false if it opened a window instead

 private:
  void infoUpdate();
  void showFinger();
  void tick();
  Ref<TaskItemInfo> task_;  // nullptr if the task has not been accepted
  const TaskTemplateInfo* row_ = nullptr;
  WeakRef<Effect> finger_;
  int count_ = 0;         // frames for which the finger has been shown, or for which the player has been idle without it
  int ignoredCount_ = 0;  // how often in succession the player has ignored the finger
};
