#pragma once
// Short lines that rise at the right edge and fade: the outcome of what the player just did.
#include <string_view>

#include "engine/scene/node.h"

class QuickTip {
 public:
  enum Kind { Word, Gain };

  QuickTip();
  bool show(std::string_view text, Kind kind = Word);  // at most three at a time: a word replaces a gain or a repetition, else it is lost

 private:
  Ref<Node> container_;
};
