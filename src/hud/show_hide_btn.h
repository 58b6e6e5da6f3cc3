#pragma once
// Shows other players or hides them.
#include "engine/scene/sprite.h"

class ShowHideBtn : public ImageView {
 public:
  ShowHideBtn();

 private:
  void updateHideShowBtnState();
  void flip();
};
