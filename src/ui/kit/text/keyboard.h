#pragma once
#include "core/notice.h"
#include "core/texts.h"
#include "engine/app/app.h"
#include "engine/scene/edit_box.h"

// After a button beside the box has taken the keyboard away. A phone's would cover half of the screen.
inline void keepTyping(EditBox& box) {
  if (!onPhone()) box.focus();
}

// Whoever clicks a button while an input method still composes would send half a sentence, or make an account with half a password.
inline bool isUnfinished(const EditBox& box) {
  if (box.composes()) notice().tip(texts("common.unfinished"));
  return box.composes();
}
