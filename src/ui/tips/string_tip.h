#pragma once
// A tooltip with plain text, for help and rules.
#include "ui/tips/tip.h"

class StringTip : public Tip {
 public:
  StringTip(std::string_view text, float width);
};
