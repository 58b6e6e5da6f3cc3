#pragma once
// Short messages that rise at the right edge and fade out, such as the result of an action.
#include <string_view>

#include "engine/scene/node.h"

class QuickTip {
 public:
  enum Kind { Word, Gain };  // Gain: tells what the player has received; such messages come in large numbers

  QuickTip();
  // Shows at most three messages at a time. When there are three, a new Gain is dropped. A new Word replaces a Gain or a repeated message.
  // If there is neither, it replaces the oldest message if there was time to read that, otherwise it waits for its turn. Returns false if
  // the new message will not be shown.
  bool show(std::string_view text, Kind kind = Word);

 private:
  Ref<Node> container_;
};
