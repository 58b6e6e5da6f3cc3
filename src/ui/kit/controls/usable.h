#pragma once
#include "engine/scene/sprite.h"

// An unusable button is grey, but still takes taps, which tell the player the reason.
inline void lookUsable(Button& button, bool usable) { button.cover(usable ? "" : "btn/ui_tabBtn1_5.png"); }

// An unusable button is grey and takes no touches. A usable one that is not allowed is only grey: a tap tells what is missing.
inline void setUsable(Button& button, bool usable, bool allowed = true) {
  lookUsable(button, usable && allowed);
  button.touchable(usable);
}
