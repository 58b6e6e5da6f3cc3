#pragma once
// A speech bubble. Its tail ends at the node's position.
#include "engine/scene/widget.h"

class SpeechBubble : public Widget {
 public:
  struct Side {  // side of the tail on which the bubble lies
    bool isRight, isAbove;
  };
  SpeechBubble(std::string_view words, Side side, float maxTextWidth = 0);  // longer text is wrapped; 0 = never
};
