#pragma once
// The loading screen between two maps, with a random hint.
#include "ui/kit/view.h"

class LoadingView : public View {
 public:
  LoadingView();
  void setProgress(float percent);
  float progress() const { return progress_; }

  static bool isUp() { return up_; }  // floating messages are not shown above the loading screen

 private:
  void shown(bool onScene) override { up_ = onScene; }

  static inline bool up_ = false;
  float progress_ = 0;
};
