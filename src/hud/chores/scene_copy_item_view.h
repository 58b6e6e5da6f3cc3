#pragma once
// A row of the quest tracker for a daily chore. A tap opens its window, or sends the hero to its monsters.
#include "hud/chores/chore_table.h"
#include "ui/kit/view.h"

class SceneCopyItemView : public View {
 public:
  explicit SceneCopyItemView(std::function<void(View&)> touched);
  void fill(const OpenChore& chore);

 private:
  void (*open_)() = nullptr;
};
