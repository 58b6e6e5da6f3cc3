// Sells experience for gold. The server decides how much experience is on offer.
#pragma once
#include <optional>

#include "ui/kit/view.h"

class WelfareExpView : public View {
 public:
  WelfareExpView();

 private:
  void requestOffer();
  void expUpdate();
  void showPrice();
  void askToBuy();

  std::optional<int64_t> numGold_;  // nullopt if nothing can be bought
};
