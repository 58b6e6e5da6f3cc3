#include "data/model/tasks/tutorial_info.h"

#include "core/events/tutorial.h"

Model<TutorialInfo> models::tutorialInfo;

void TutorialInfo::setOpen(int openId, bool open) {
  if (open == isOpen(openId)) return;
  if (open) unannounced_.erase(openId);
  else unannounced_.insert(openId);
  dispatch(GlobalEventType::tutorial_moduleOpened);
}

void TutorialInfo::clearAllData() {
  isClickGuideShown = false;
  unannounced_.clear();
}
