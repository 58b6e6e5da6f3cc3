/*
 * Finds an offer in the list that updateList() stored last.
 */
#include "data/model/goods/shop_deals_info.h"

#include "engine/base/find.h"

const ShopDealsItemInfo* ShopDealsInfo::getItem(int id) const { return findBy(list_, id, &ShopDealsItemInfo::id); }
