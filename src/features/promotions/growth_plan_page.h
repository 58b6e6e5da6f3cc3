#pragma once
// The growth plan. The player buys it once, and is then paid at each of its levels.
#include "features/promotions/base_open_view.h"

class OpenView12 : public BaseOpenView {
 public:
  OpenView12();

 private:
  void updateView();
  void fill(View& row, size_t place) override;
  bool getIsAccept(size_t place) const override;
  void askToBuy(int price);
};
