#pragma once
// Words in a bubble whose tail ends at the node's place.
#include "engine/scene/widget.h"

class SpeechBubble : public Widget {
 public:
  struct Side {  // of the tail, on which the bubble lies
    bool right, above;
  };
  SpeechBubble(std::string_view words, Side side, float widest = 0);  // longer words wrap; 0: never
};
