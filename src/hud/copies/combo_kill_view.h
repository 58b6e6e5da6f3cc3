#pragma once
// How many enemies the player has slain in a row. It hears the count by itself; a battlefield's panel only gives it a place.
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
