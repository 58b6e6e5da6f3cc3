#pragma once
// Shows the gift for finishing a daily chain of tasks: the one for all players or the one for guild members.
#include "ui/kit/windows/pop_up.h"

class GetTaskAwardView : public PopUp {
 public:
  enum Kind { ofLoop = 1, ofGuild = 2 };
  explicit GetTaskAwardView(int kind);
  bool canOpenByItself() const override { return true; }
};
