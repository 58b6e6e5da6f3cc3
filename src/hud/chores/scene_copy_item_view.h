#pragma once
// A row of the quest tracker for a daily activity. A tap opens the activity's window, or sends the hero to the monsters to be killed.
#include "hud/chores/chore_table.h"
#include "ui/kit/view.h"

class SceneCopyItemView : public View {
 public:
  explicit SceneCopyItemView(std::function<void(View&)> touched);
  void fill(const OpenChore& chore);

 private:
  void (*open_)() = nullptr;
};
