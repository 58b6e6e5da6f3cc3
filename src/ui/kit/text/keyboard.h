#pragma once
#include "engine/app/app.h"
#include "engine/scene/edit_box.h"

// With real keys, a screen puts the caret into its edit box at once. A phone's keyboard would cover half of the screen.
inline bool hasRealKeyboard() { return platform() != Platform::android && platform() != Platform::ios; }
inline void keepTyping(EditBox& box) {  // after a button beside the box has taken the keyboard away
  if (hasRealKeyboard()) box.focus();
}
