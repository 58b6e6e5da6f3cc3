#pragma once
// A chore in the tracker. A tap opens the place where it is done.
#include "hud/chores/chore_table.h"
#include "ui/kit/view.h"

class SceneCopyItemView : public View {
 public:
  explicit SceneCopyItemView(std::function<void(View&)> touched);
  void fill(const OpenChore& chore);

 private:
  void (*open_)() = nullptr;
};
