#pragma once
// Announces a feature that has opened: its icon shines, and at a touch flies to the menu. One at a time, and only while the
// display is on the screen.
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
  void showNext();
  void showGuide();
  void flyHandler();
  void hideGuide();
  void goOn();
  void leadOn();
  void reConnect();
  void takeOff();

  std::deque<FeatureOpening> waiting_;
  FeatureOpening shown_;
  WeakRef<View> view_;
};
