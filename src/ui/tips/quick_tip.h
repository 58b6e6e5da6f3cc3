#pragma once
// Short messages that rise at the right edge and fade out, such as the result of an action.
#include <string_view>

#include "engine/scene/node.h"

class QuickTip {
 public:
  enum Kind { Word, Gain };  // Gain: tells what the player has received; such messages come in large numbers

  QuickTip();
  // Shows at most three messages at a time. When there are three, a new Gain is dropped. A new Word replaces a Gain, a repeated message, or
  // the oldest message if players have had time to read it. If none can be replaced, the new Word waits. Returns false if the new message
  // will not be shown.
  bool show(std::string_view text, Kind kind = Word);

 private:
  Ref<Node> container_;
};
