#pragma once
// Short lines that rise at the right edge and fade: the outcome of what the player just did. A window has them along its lower edge.
#include <string_view>

#include "engine/scene/node.h"

class QuickTip {
 public:
  enum Kind { Word, Gain };

  QuickTip();
  // At most three at a time: a word replaces a gain or a repetition, else the oldest line once that could be read. In a window, which
  // has room for fewer, it takes its turn.
  bool show(std::string_view text, Kind kind = Word);
  bool speaks() const { return !container_->children().empty(); }

 private:
  Ref<Node> container_;
};
