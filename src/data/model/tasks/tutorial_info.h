#pragma once
// How far the tutorial has come, as far as other screens must know.
#include <set>

#include "core/event.h"
#include "data/model/model.h"

struct TaskTemplateInfo;

class TutorialInfo : public EventDispatcher {
 public:
  bool isClickGuideShown = false;  // no NPC speaks then

  // A feature whose level was reached in this session gets its icon when it has been announced.
  bool isOpen(int openId) const { return !unannounced_.contains(openId); }
  void setOpen(int openId, bool open);

  // What a task sets off when it is handed in. If the player leaves before it is over, it begins again at the next login.
  void teach(const TaskTemplateInfo& task);
  void handsIn(int taskId);  // the answer may be lost; 0: it has come, and sets nothing off
  void teachAgain();
  bool teaches() const { return taught_ != 0; }
  void taught();
  void clearAllData();

 private:
  std::set<int> unannounced_;
  int taught_ = 0;  // the task
};

namespace models {
extern Model<TutorialInfo> tutorialInfo;
}
