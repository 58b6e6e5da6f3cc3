#pragma once
// Rows of a shop's list, 850 x 96 unless a layout of the look "offer" makes them narrower.
#include "data/model/goods/shop_info.h"
#include "ui/kit/view.h"

// An offer that is always there.
class ShopSaleItemView : public View {
 public:
  explicit ShopSaleItemView(const ShopGoodsTemplateInfo& offer, std::string_view layout = "ShopSaleItemView");
};

// An offer whose purchases the server counts, and which may ask for a level.
class ShopDiscountItemView : public ShopSaleItemView {
 public:
  explicit ShopDiscountItemView(Ref<DiscountGoodsInfo> offer, std::string_view layout = "ShopSaleItemView");

 private:
  void showCondition();
  void updateCount();
  void askHowMany();

  Ref<DiscountGoodsInfo> info_;
};

// For the keypad, which may outlast the row: at midnight the offers are counted anew. Gives the refusal.
std::string buyCounted(int id, int count);

bool isForOwnCareer(const ShopGoodsTemplateInfo& offer);  // false also for goods that the tables do not know
