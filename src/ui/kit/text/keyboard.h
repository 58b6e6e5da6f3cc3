#pragma once
#include "engine/app/app.h"
#include "engine/scene/edit_box.h"

// After a button beside the box has taken the keyboard away. A phone's would cover half of the screen.
inline void keepTyping(EditBox& box) {
  if (!onPhone()) box.focus();
}
