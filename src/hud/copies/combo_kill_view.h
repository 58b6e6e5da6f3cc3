#pragma once
// The kill streak counter. It listens for the count itself; a battlefield's panel only positions it.
#include "engine/scene/sprite.h"

class ComboKillView : public Widget {
 public:
  ComboKillView();
  void setNum(int count);

 private:
  Sprite& addPicture(std::string_view frame);
  void swell();
  int time_ = 0;  // frames that it still swells and shrinks
};
