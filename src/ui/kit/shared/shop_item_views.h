#pragma once
// Rows of a shop's list, 850 x 96 unless a layout of the look "offer" makes them narrower.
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
  void askHowMany();

  Ref<DiscountGoodsInfo> info_;
};

// Called by the keypad, which may still be open when the row is gone: the offers are replaced at midnight. Returns the reason for a
// refusal.
std::string buyCounted(int id, int count);

bool isForOwnCareer(const ShopGoodsTemplateInfo& offer);  // also false for unknown items
