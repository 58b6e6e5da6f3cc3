#pragma once
// The highlight: a yellow frame that closes in on a target, or flashes once at a point. Places count from the window's top left.
#include "engine/scene/sprite.h"

class GuideYellowBoard : public ImageView {
 public:
  GuideYellowBoard();
  void show(Rect target);  // stays on its outline
  void showTip(Point at);  // goes by itself

 private:
  void start(Point centre, Size target, int count, bool autoHide);
  void tick(double seconds, int frames);
  void resize();
  Size target_;
  int count_ = 0;  // twentieths of the target's size
  bool isAutoHide_ = false;
};
