#pragma once
// Offers that are available for a limited time. The server has no message that sends them yet.
#include <vector>

#include "core/event.h"
#include "data/static/goods/shop_type.h"

struct ShopDealsItemInfo {
  int id = 0, mallType = 0, goodsTemplateId = 0;
  PayType::Type payType{};
  int price = 0, oldPrice = 0;
  int dealsLeftTime = 0;  // seconds
  int dealsLeftCount = 0;
  int tagType = 0, canBuyCount = 0;
  int shopType = 0, needLevel = 0;  // not part of the server's data

  void fields(auto& io) {
    io.int32(id).byte(mallType).int32(goodsTemplateId).int32(payType).int32(price).int32(oldPrice);
    io.int32(dealsLeftTime).int32(dealsLeftCount).byte(tagType).int16(canBuyCount);
  }
};

class ShopDealsInfo : public EventDispatcher {
 public:
  void updateList(std::vector<ShopDealsItemInfo> deals) { list_ = std::move(deals); }
  const ShopDealsItemInfo* getItem(int id) const;  // first offer with this id, or nullptr

 private:
  std::vector<ShopDealsItemInfo> list_;
};
