#pragma once
// The button that shows or hides other players.
#include "engine/scene/sprite.h"

class ShowHideBtn : public ImageView {
 public:
  ShowHideBtn();

 private:
  void updateHideShowBtnState();
  void toggle();
};
