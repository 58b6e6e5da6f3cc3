#pragma once
#include "data/static/goods/category_type.h"
#include "data/static/goods/shop_template.h"

// The price of one item in the store, in this currency; 0 if the store does not sell the item for this currency.
inline int64_t usualPrice(int64_t templateId, PayType::Type payType) {
  if (payType == PayType::VIPSCORE) return 2 * usualPrice(templateId, PayType::GOLD);
  for (int shop : {ShopType::SHOP_STORE, ShopType::SHOP_FORGE})
    for (auto& tab : allTemplates::shopTemplateList->getShopList(shop)->shopList)
      for (auto& offer : tab.goods)
        if (offer.goodsTemplateId == templateId && offer.payType == payType) return offer.price;
  return 0;
}

inline int64_t usualPrice(const Rewards& goods, PayType::Type payType) {
  int64_t sum = 0;
  for (auto& entry : goods) sum += usualPrice(entry.templateId, payType) * entry.count;
  return sum;
}

// The worth in gold.
inline int64_t worthOf(int64_t templateId) {
  if (templateId == CategoryType::goldItem || templateId == CategoryType::bindGoldItem) return 1;
  int64_t gold = usualPrice(templateId, PayType::GOLD);
  return gold ? gold : usualPrice(templateId, PayType::BINGDGOLD);
}
inline int64_t worthOf(const Rewards& goods) {
  int64_t sum = 0;
  for (auto& entry : goods) sum += worthOf(entry.templateId) * entry.count;
  return sum;
}
