#pragma once
// Shows the gift for finishing the day's series of quests, or the series for the guild.
#include "ui/kit/windows/pop_up.h"

class GetTaskAwardView : public PopUp {
 public:
  enum Kind { ofLoop = 1, ofGuild = 2 };
  explicit GetTaskAwardView(int kind);
  bool comesByItself() const override { return true; }
};
