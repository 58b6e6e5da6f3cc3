#pragma once
// A task in the dialogue with an NPC: its description, its rewards, and the button to accept it or hand it in.
#include "ui/kit/view.h"

class Effect;
class TaskItemInfo;
struct TaskMissionTemplateInfo;
struct TaskTemplateInfo;

Ref<Effect> pointAtForBeginners(Widget& widget, Point offset);  // adds a tapping finger; returns nullptr above player level 50

class NpcPanelTaskView : public View {
 public:
  NpcPanelTaskView(int taskId, std::function<void()> close);

 private:
  void awaitAnswer();
  void onTasksUpdated();
  void showRewards(const TaskMissionTemplateInfo& mission);
  void setAction(std::string_view key, const std::function<void()>& tapped);
  void offerAction(std::string_view key, const std::function<void()>& tapped);  // also shows beginners a pointing finger

  int taskId_;
  Ref<TaskItemInfo> task_;  // nullptr if the task has not been accepted yet
  bool isAwaitingAnswer_ = false;
  std::function<void()> close_;
};
