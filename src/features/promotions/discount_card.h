#pragma once
// A discounted offer with its two prices. The card is hidden until it has an offer.
#include "data/model/goods/shop_info.h"
#include "ui/kit/view.h"

class DiscountCard : public View {
 public:
  enum Kind { large = 1, small, special };
  explicit DiscountCard(Kind kind);
  void setData(Ref<DiscountGoodsInfo> info);

 private:
  std::string priceText(int price) const;
  void countUpdateHandler();
  void askCount();

  Kind kind_;
  Ref<DiscountGoodsInfo> info_;
};
