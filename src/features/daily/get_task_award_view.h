#pragma once
// Shows the gift for the last ring of the day's loop or guild task.
#include "ui/kit/windows/pop_up.h"

class GetTaskAwardView : public PopUp {
 public:
  enum Kind { ofLoop = 1, ofGuild = 2 };
  explicit GetTaskAwardView(int kind);
  bool comesByItself() const override { return true; }
};
