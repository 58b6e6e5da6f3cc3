#pragma once
#include "engine/scene/sprite.h"

// Grey, but a tap is still answered: with the reason.
inline void lookUsable(Button& button, bool usable) { button.cover(usable ? "" : "btn/ui_tabBtn1_5.png"); }

// A button that cannot be used now is grey and takes no touches; where something else is missing, a tap tells what.
inline void setUsable(Button& button, bool usable, bool allowed = true) {
  lookUsable(button, usable && allowed);
  button.touchable(usable);
}
