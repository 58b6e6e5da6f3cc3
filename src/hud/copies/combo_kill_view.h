#pragma once
// The kill streak counter. It updates itself; a battlefield's panel only positions it.
#include "engine/scene/sprite.h"

class ComboKillView : public Widget {
 public:
  ComboKillView();
  void setNum(int count);

 private:
  Sprite& addPicture(std::string_view frame);
  void swell();
  int swellFramesLeft_ = 0;
};
