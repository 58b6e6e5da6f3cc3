#pragma once
// The dark background of tooltips and small menus. Its position is that of its lower left corner.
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
