#pragma once
#include "engine/scene/sprite.h"

// Makes the button grey if it is not usable. It still takes taps, so that its handler can tell the player the reason.
inline void greyUnless(Button& button, bool usable) { button.cover(usable ? "" : "btn/ui_tabBtn1_5.png"); }

// Makes the button grey unless it is both `usable` and `allowed`. If it is not usable, it ignores taps. If it is usable but not allowed, it
// takes taps, so that its handler can tell the player what is missing.
inline void setUsable(Button& button, bool usable, bool allowed = true) {
  greyUnless(button, usable && allowed);
  button.touchable(usable);
}
