#pragma once
// How far the tutorial has come, as far as other screens must know.
#include <set>

#include "core/event.h"
#include "data/model/model.h"

class TutorialInfo : public EventDispatcher {
 public:
  bool isClickGuideShown = false;  // no NPC speaks then

  // A feature whose level was reached in this session gets its icon when it has been announced.
  bool isOpen(int openId) const { return !unannounced_.contains(openId); }
  void setOpen(int openId, bool open);
  void clearAllData();

 private:
  std::set<int> unannounced_;
};

namespace models {
extern Model<TutorialInfo> tutorialInfo;
}
