#pragma once
// A task in the tracker, with its goal and progress. A tap leads the player to the next step.
#include <functional>

#include "data/model/tasks/task_item_info.h"
#include "ui/kit/view.h"

class Effect;
struct TaskMissionTemplateInfo;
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
  void showOffer();
  void showProgress(const TaskMissionTemplateInfo& mission);
  void showState(const std::string& target, const std::string& status, Colour colour);
  std::vector<TriggerInfo> nextActions() const;
  void showFinger();
  void tick();
  Ref<TaskItemInfo> task_;  // nullptr if the task has not been accepted
  const TaskTemplateInfo* row_ = nullptr;
  WeakRef<Effect> finger_;
  int phaseFrames_ = 0;   // since the finger appeared, or since the player became idle without it
  int ignoredCount_ = 0;  // how often in succession the player has ignored the finger
};
