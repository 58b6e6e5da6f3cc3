// Experience for gold, for players below the world level.
#pragma once
#include <optional>

#include "ui/kit/view.h"

class WelfareExpView : public View {
 public:
  WelfareExpView();

 private:
  void ask();
  void expUpdate();
  void showPrice();
  void buy();

  std::optional<int64_t> numGold_;  // none: nothing can be bought
};
