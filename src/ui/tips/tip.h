#pragma once
// Base class of tooltips. A tap outside closes the tooltip, and so does a tap on it, unless its background handles touches.
#include "ui/kit/windows/pop_up.h"

class Tip : public PopUp {
 public:
  explicit Tip(std::string_view layout = "") : PopUp(layout) { closeOnMapChange(); }
  void hideFormClickContainer() override { dispose(); }
};
