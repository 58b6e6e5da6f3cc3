#pragma once
// Announces new features, one at a time and only while the HUD is visible. After a touch, the feature's icon flies to the menu.
#include <deque>

#include "core/events/guide.h"
#include "ui/kit/view.h"

class GuideNewModuleView : public Owner {
 public:
  GuideNewModuleView();

 private:
  void setLevel();
  void updateLevel();
  void moduleOpenHandler(FeatureOpening opening);
  void announceNext();
  void showGuide();
  void flyHandler();
  void hideGuide();
  void openFeature();
  void continueTutorial();
  void reConnect();  // called when the hero leaves the game or the connection is lost
  void closeView();

  std::deque<FeatureOpening> queue_;
  FeatureOpening current_;
  WeakRef<View> view_;
};
