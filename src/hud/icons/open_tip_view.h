#pragma once
// The preview of the next companion or feature and the level at which it comes. A tap shows it in a bubble for a while.
#include "ui/kit/view.h"

struct OpenTipInfo;

class OpenTipView : public View {
 public:
  OpenTipView();
  void update();  // hides the view if nothing more will come

 private:
  void openBubble();
  void closeBubble();
  void tick();
  const OpenTipInfo* info_ = nullptr;
  Ref<Node> preview_;
  int framesLeft_ = 0;  // frames for which the bubble stays open, 0 = closed
};
