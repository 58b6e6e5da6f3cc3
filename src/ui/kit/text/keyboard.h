#pragma once
#include "engine/app/app.h"
#include "engine/scene/edit_box.h"

// Returns the focus to the box after a tap on a button beside it. Not on phones, where the keyboard covers half of the screen.
inline void keepTyping(EditBox& box) {
  if (!onPhone()) box.focus();
}
