#pragma once
// A yellow frame that closes in on a target, or flashes once at a point. Positions are measured from the top left of the game window.
#include "engine/scene/sprite.h"

class GuideYellowBoard : public ImageView {
 public:
  GuideYellowBoard();
  void show(Rect target);      // the frame stays
  void showTip(Point centre);  // the frame disappears by itself

 private:
  void start(Point centre, Size target, int twentieths, bool isFlash);
  void tick(double seconds, int frames);
  void updateSize();
  Size target_;
  int twentieths_ = 0;  // size of the frame, in twentieths of the target's size
  bool isAutoHide_ = false;
};
