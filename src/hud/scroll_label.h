#pragma once
// A narrow strip that scrolls through one line of text and then removes itself.
#include <functional>

#include "engine/scene/widget.h"

class RichLabel;

class ScrollLabel : public Layout {
 public:
  // `onEnd` is also called if the strip is removed early.
  ScrollLabel(RichLabel& line, Size size, const Owner& owner, std::function<void()> onEnd);
  void dispose() override;

 private:
  LifeLine owner_;
  std::function<void()> onEnd_;
};
