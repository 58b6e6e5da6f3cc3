#pragma once
// Talking to an NPC: its words, the tasks that it gives and takes back, and what else it offers.
#include "ui/kit/windows/pop_up.h"

struct NpcTemplateInfo;

std::string npcHeadPath(const NpcTemplateInfo& npc);  // "" = it has no portrait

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
  bool choosing_ = false;  // no task is open yet
};
