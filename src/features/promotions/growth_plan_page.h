#pragma once
// The growth plan. A player who has bought it can claim a gift at each hero level that the plan lists.
#include "features/promotions/base_open_view.h"

class OpenView12 : public BaseOpenView {
 public:
  OpenView12();

 private:
  void updateView();
  void fillRow(View& row, size_t index) override;
  bool getIsAccept(size_t index) const override;
  void askToBuy(int price);
};
