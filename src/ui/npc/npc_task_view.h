#pragma once
// A task as the NPC tells of it: what for, what it brings, and the button to take it or hand it in.
#include "ui/kit/view.h"

struct TaskMissionTemplateInfo;
struct TaskTemplateInfo;

class NpcPanelTaskView : public View {
 public:
  NpcPanelTaskView(int taskId, std::function<void()> done);

 private:
  void showRewards(const TaskMissionTemplateInfo& mission);
  void offer(std::string_view key, std::function<void()> tapped);
};
