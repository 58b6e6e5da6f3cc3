#pragma once
// A task in the tracker: what it is, what is to be done, how far it is. A touch leads the player on.
#include <functional>

#include "data/model/tasks/task_item_info.h"
#include "ui/kit/view.h"

class Effect;
struct TaskTemplateInfo;

class SceneTaskItemView : public View {
 public:
  explicit SceneTaskItemView(std::function<void(SceneTaskItemView&)> touched);
  void fill(const TaskTemplateInfo& row);  // a task that was taken, or one that can be
  void setMain();  // a finger points at it for a while, and again when the player stands about, but more and more seldom
  bool lead();     // the player on; false: elsewhere

 private:
  void infoUpdate();
  void point();
  void tick();
  Ref<TaskItemInfo> task_;  // none: not taken
  const TaskTemplateInfo* row_ = nullptr;
  WeakRef<Effect> finger_;
  int count_ = 0;    // frames that the finger has pointed, or that he has stood without one
  int ignored_ = 0;  // times that it has pointed, and he has done nothing
};
