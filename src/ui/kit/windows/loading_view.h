#pragma once
// The loading screen between two maps, with a random hint.
#include "ui/kit/view.h"

class LoadingView : public View {
 public:
  LoadingView();
  void setProgress(float percent);
  float progress() const { return progress_; }

  static bool isShown() { return isShown_; }  // floating messages are not shown above the loading screen

 private:
  void onSceneChange(bool onScene) override { isShown_ = onScene; }

  static inline bool isShown_ = false;
  float progress_ = 0;
};
