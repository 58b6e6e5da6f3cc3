#pragma once
// Base class of tooltips. A tap outside closes the tooltip. A tap on it does too, unless its board handles touches.
#include "ui/kit/windows/pop_up.h"

class Tip : public PopUp {
 public:
  explicit Tip(std::string_view layout = "") : PopUp(layout) { closeWithScene(); }
  void hideFormClickContainer() override { dispose(); }
};
