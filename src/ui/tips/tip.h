#pragma once
// Something to read that goes with the next touch beside it, or on it where its board takes none.
#include "ui/kit/windows/pop_up.h"

class Tip : public PopUp {
 public:
  explicit Tip(std::string_view layout = "") : PopUp(layout) { closeWithScene(); }
  void hideFormClickContainer() override { dispose(); }
};
