#include "data/model/goods/shop_deals_info.h"

#include <algorithm>

const ShopDealsItemInfo* ShopDealsInfo::getItem(int id) const {
  auto found = std::ranges::find(list_, id, &ShopDealsItemInfo::id);
  return found == list_.end() ? nullptr : &*found;
}
