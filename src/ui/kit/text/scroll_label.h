#pragma once
// A narrow strip that shows one line and runs it through once, then goes by itself.
#include <functional>

#include "engine/scene/widget.h"

class RichLabel;

class ScrollLabel : public Layout {
 public:
  ScrollLabel(RichLabel& line, Size size, const Owner& owner, std::function<void()> ended);  // also when it goes early
  void dispose() override;

 private:
  LifeLine owner_;
  std::function<void()> ended_;
};
