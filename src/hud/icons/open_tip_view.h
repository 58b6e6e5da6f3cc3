#pragma once
// The teaser: which companion or feature comes next, and at which level. A tap shows it in a bubble for a while.
#include "ui/kit/view.h"

struct OpenTipInfo;

class OpenTipView : public View {
 public:
  OpenTipView();
  void update();  // it is out of sight when nothing is left to come

 private:
  void openBubble();
  void closeBubble();
  void tick();
  const OpenTipInfo* info_ = nullptr;
  Ref<Node> preview_;
  int framesLeft_ = 0;  // of the bubble; 0: it is closed
};
