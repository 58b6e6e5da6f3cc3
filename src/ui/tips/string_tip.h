#pragma once
// A tooltip that consists of one rich text, for help and rules.
#include "ui/tips/tip.h"

class StringTip : public Tip {
 public:
  StringTip(std::string_view text, float width);
};
