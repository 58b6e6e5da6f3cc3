#pragma once
// The loading screen between two maps, with a tip for the way.
#include "ui/kit/view.h"

class LoadingView : public View {
 public:
  LoadingView();
  void setProgress(float percent);
  float progress() const { return progress_; }

 private:
  float progress_ = 0;
};
