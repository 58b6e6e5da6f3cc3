#pragma once
// The dialogue with an NPC: its words, the tasks to accept or hand in, and whatever else it offers.
#include "ui/kit/windows/pop_up.h"

struct NpcTemplateInfo;

std::string npcHeadPath(const NpcTemplateInfo& npc);  // empty if the NPC has no portrait

class NpcPanelView : public PopUp {
 public:
  explicit NpcPanelView(const NpcTemplateInfo& npc);

 private:
  void shown(bool onScene) override;
  void greet();
  void updateLevel();
  void showDialog();
  void showTask(int taskId);
  const NpcTemplateInfo& npc_;
  Ref<View> page_;
  bool choosing_ = false;  // the list of tasks is shown, and no task is open
};
