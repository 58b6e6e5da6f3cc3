#pragma once
// The dark board of tips and small menus, from its lower left corner on.
#include "engine/scene/sprite.h"

class TipBoard : public ImageView {
 public:
  TipBoard(float w, float h) {
    frame("board/ui_board4.png");
    slice({30, 39, 1, 1});
    anchor(0, 0);
    size(w, h);
  }
};
