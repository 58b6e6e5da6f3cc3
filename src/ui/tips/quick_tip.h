#pragma once
// Short lines that rise at the right edge and fade: the outcome of what the player just did.
#include <string_view>

#include "engine/scene/node.h"

class QuickTip {
 public:
  QuickTip();
  void show(std::string_view text);  // at most three at a time, further ones are lost

 private:
  Ref<Node> container_;
};
