#pragma once
// The two discount shops. The purchases of each offer are counted anew every day.
#include <vector>

#include "features/promotions/activity_window.h"
#include "protocol/shop.h"

class DiscountCard;

class DiscountShopView : public OpenPage {
 public:
  explicit DiscountShopView(LimitedShop::Type shop);

 private:
  void updateData();

  LimitedShop::Type shop_;
  std::vector<DiscountCard*> cards_;
};
