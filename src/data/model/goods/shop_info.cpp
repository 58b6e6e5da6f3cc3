/*
 * Holds the state of three shops and announces each change by an event after it is stored.
 * Discount offers are merged by type, while the other two models take over what the message
 * contains.
 */
#include "data/model/goods/shop_info.h"

#include <algorithm>

#include "core/events/shop.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

Model<DiscountGoodsList> models::discountGoodsList;
Model<ShenmiShopInfo> models::shenmiShopInfo;
Model<VipMallInfo> models::vipMallInfo;

void DiscountGoodsInfo::updateCount(int bought) {
  // Stops at 0: buying 5 of 3 leaves none. A number of 0 or less changes nothing, but the event is
  // still sent.
  if (bought > 0) canBuy = bought < canBuy ? canBuy - bought : 0;
  dispatch(GlobalEventType::shop_discountCount);
}

void DiscountGoodsList::update(const ShopDiscount& list) {
  // Removing the type's offers first makes those disappear that the message no longer names. Other
  // types stay.
  std::erase_if(list_, [&](auto& offer) { return offer->row.type == list.type; });
  for (auto& [id, canBuy] : list.offers) {
    // An id without a row is logged and left out. An id that is still in the list, such as one
    // repeated in the message, only gets the new count.
    auto* row = allTemplates::shopLimitTemplateList->getTemplate(id);
    if (!row) logOnce(formatText("limited offer %s", id), formatText("No limited offer %s", id));
    else if (auto known = getInfo(id)) known->canBuy = canBuy;
    else list_.push_back(make<DiscountGoodsInfo>(*row, canBuy));
  }
  // Makes the order independent of the message.
  std::ranges::sort(list_, {}, [](auto& offer) { return offer->row.id; });
  dispatch(GlobalEventType::shop_discount);
}

// Filters a copy of the list, but the offers in it are shared with the model.
std::vector<Ref<DiscountGoodsInfo>> DiscountGoodsList::getListByType(int type) const {
  auto offers = list_;
  std::erase_if(offers, [=](auto& offer) { return offer->row.type != type; });
  return offers;
}

Ref<DiscountGoodsInfo> DiscountGoodsList::getInfo(int id) const {
  return firstWith(list_, id, [](auto& offer) { return offer->row.id; });
}

void ShenmiShopInfo::updateItemList(const ShenmiShopUpdate& list) {
  itemList = list.offers;
  logLine(formatText("len %s", itemList.size()));
  dispatch(GlobalEventType::update_ShenmiShopInfo);
}

void ShenmiShopInfo::setItemBuy(int slotNumber) {
  auto* offer = findNth(itemList, slotNumber);
  // An unknown slot changes nothing and sends no event.
  if (!offer) return;
  offer->bought = true;
  dispatch(GlobalEventType::update_ShenmiShopBuy, slotNumber);
}

const ShenmiShopUpdate::Offer* ShenmiShopInfo::getOffer(int slotNumber) const { return findNth(itemList, slotNumber); }

// An empty list also gives false, because all_of is true for an empty range.
bool ShenmiShopInfo::hasOffers() const { return !std::ranges::all_of(itemList, &ShenmiShopUpdate::Offer::bought); }

void VipMallInfo::update(const VipMallUpdate& mall) {
  vipScore = mall.vipScore;
  dispatch(GlobalEventType::update_VipMallInfo);
}
