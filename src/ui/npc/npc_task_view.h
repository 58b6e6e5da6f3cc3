#pragma once
// A task as the NPC tells of it: what for, what it brings, and the button to take it or hand it in.
#include "ui/kit/view.h"

class Effect;
class TaskItemInfo;
struct TaskMissionTemplateInfo;
struct TaskTemplateInfo;

Ref<Effect> pointAtForBeginners(Widget& widget, Point offset);  // a tapping finger, up to level 50; or none

class NpcPanelTaskView : public View {
 public:
  NpcPanelTaskView(int taskId, std::function<void()> close);

 private:
  void awaitAnswer();
  void tasksUpdated();
  void finish();
  void showRewards(const TaskMissionTemplateInfo& mission);
  void setAction(std::string_view key, const std::function<void()>& tapped);
  void offer(std::string_view key, const std::function<void()>& tapped);  // beginners also get a pointing finger

  int taskId_;
  Ref<TaskItemInfo> task_;  // none: it is offered
  bool asked_ = false;
  std::function<void()> close_;
};
