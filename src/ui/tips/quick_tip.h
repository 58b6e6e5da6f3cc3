#pragma once
// Short lines that rise at the right edge and fade: the outcome of what the player just did.
#include <string_view>

#include "engine/scene/node.h"

class QuickTip {
 public:
  enum Kind { Word, Gain };

  QuickTip();
  // At most three at a time: a word replaces a gain or a repetition, else the oldest line once that could be read, or it waits for its
  // turn. False: nobody will read it.
  bool show(std::string_view text, Kind kind = Word);

 private:
  Ref<Node> container_;
};
