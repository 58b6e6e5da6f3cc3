#pragma once
// Tells low-level players at which level they get the next companion or feature. A tap shows a preview in a bubble for a while.
#include "ui/kit/view.h"

struct OpenTipInfo;

class OpenTipView : public View {
 public:
  OpenTipView();
  void update();  // hides the view if everything has been unlocked

 private:
  void toggleBubble();
  void openBubble();
  void closeBubble();
  const OpenTipInfo* info_ = nullptr;
  Ref<Node> preview_;
  bool isBubbleOpen_ = false;
};
