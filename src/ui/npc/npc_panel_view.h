#pragma once
// The dialogue with an NPC: its words, the tasks to accept or hand in, and whatever else it offers.
#include "ui/kit/windows/pop_up.h"

struct NpcTemplateInfo;

std::string npcHeadPath(const NpcTemplateInfo& npc);  // empty if the NPC has no portrait

class NpcPanelView : public PopUp {
 public:
  explicit NpcPanelView(const NpcTemplateInfo& npc);

 private:
  void onSceneChange(bool onScene) override;
  void showTaskOrList();
  void updateLevel();
  void showList();
  void showTask(int taskId);
  const NpcTemplateInfo& npc_;
  Ref<View> page_;
  bool isShowingList_ = false;  // of tasks
};
