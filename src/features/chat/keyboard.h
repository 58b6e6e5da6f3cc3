#pragma once
#include "engine/app/app.h"
#include "engine/scene/edit_box.h"

// Gives the focus back to a text box after a tap on a button beside it, except on phones, where the keyboard covers half of the screen.
inline void keepTyping(EditBox& box) {
  if (!isPhone()) box.focus();
}
