// Experience for gold, for who is behind the level of the world.
#pragma once
#include <optional>

#include "ui/kit/view.h"

class WelfareExpView : public View {
 public:
  WelfareExpView();

 private:
  void expUpdate();
  void showPrice();
  void buy();

  std::optional<int64_t> numGold_;  // none: nothing can be bought
};
