#pragma once
// The VIP badge in a line of text.
#include "engine/scene/widget.h"

class ChatVipIcon : public Widget {
 public:
  explicit ChatVipIcon(int level);
};
