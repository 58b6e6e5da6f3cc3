// Sells experience for gold. The server decides how much experience is on offer.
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

  std::optional<int64_t> numGold_;  // price in gold; nullopt if nothing can be bought
};
