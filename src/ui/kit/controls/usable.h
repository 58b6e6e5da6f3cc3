#pragma once
#include "engine/scene/sprite.h"

// A button that cannot be used now is grey and takes no touches.
inline void setUsable(Button& button, bool usable) {
  button.frame(usable ? "btn/ui_tabBtn1_3.png" : "btn/ui_tabBtn1_5.png");
  button.touchable(usable);
}
