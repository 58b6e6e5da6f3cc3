#pragma once
// The VIP badge in a line of text.
#include "engine/scene/widget.h"

class ChatVipIcon : public Widget {
 public:
  explicit ChatVipIcon(int level);  // its size is the space that it needs in the line
};
