#pragma once
// Rows of a shop's list, 850 x 96 points. For another size, pass the name of a layout such as { "look": "offer", "size": [730, 106] }.
#include "data/model/goods/shop_info.h"
#include "ui/kit/view.h"

// An offer that is always available.
class ShopSaleItemView : public View {
 public:
  explicit ShopSaleItemView(const ShopGoodsTemplateInfo& offer, std::string_view layout = "ShopSaleItemView");
};

// An offer for which the server counts the purchases. It may require a level.
class ShopDiscountItemView : public ShopSaleItemView {
 public:
  explicit ShopDiscountItemView(Ref<DiscountGoodsInfo> offer, std::string_view layout = "ShopSaleItemView");

 private:
  void showCondition();
  void updateCount();
  void askCountAndBuy();

  Ref<DiscountGoodsInfo> info_;
};

// Buys from the offer with this id, and returns the reason for a refusal, or "" if the request was sent. The number keypad may call this
// after the offer's row is gone, because the offers are replaced at midnight. `tooManyKey`: the refusal of a count above what is left.
std::string buyDiscounted(int id, int count, std::string_view tooManyKey);

bool isForOwnCareer(const ShopGoodsTemplateInfo& offer);  // also false for unknown items
