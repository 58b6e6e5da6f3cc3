#pragma once
// The offers of shops whose stock is limited or changes, and the player's points for the VIP shop.
#include <vector>

#include "core/event.h"
#include "data/model/model.h"
#include "data/static/goods/shop_template.h"
#include "protocol/shop.h"

// An offer with a limited number of purchases. Dispatches the event shop_discountCount after a purchase.
class DiscountGoodsInfo : public RefCounted, public EventDispatcher {
 public:
  const ShopLimitTemplateInfo& row;
  int canBuy;

  DiscountGoodsInfo(const ShopLimitTemplateInfo& limitRow, int purchasesLeft) : row(limitRow), canBuy(purchasesLeft) {}
  void updateCount(int bought);
};

// Dispatches the event shop_discount after a list has arrived.
class DiscountGoodsList : public EventDispatcher {
 public:
  void update(const ShopDiscount& list);  // replaces all offers of the list's type
  void clearAllData() { list_.clear(); }

  std::vector<Ref<DiscountGoodsInfo>> getListByType(int type) const;  // sorted by id
  Ref<DiscountGoodsInfo> getInfo(int id) const;

 private:
  std::vector<Ref<DiscountGoodsInfo>> list_;
};

class ShenmiShopInfo : public EventDispatcher {
 public:
  static constexpr int SLOTS = 8, REFRESH_GOLD = 10;
  std::vector<ShenmiShopUpdate::Offer> itemList;

  void updateItemList(const ShenmiShopUpdate& list);
  void setItemBuy(int slotNumber);
  void clearAllData() { itemList.clear(); }

  const ShenmiShopUpdate::Offer* getOffer(int slotNumber) const;
  bool hasOffers() const;  // whether any offer has not been bought yet
};

class VipMallInfo : public EventDispatcher {
 public:
  int vipScore = 0;

  void update(const VipMallUpdate& mall);
  void clearAllData() { vipScore = 0; }
};

namespace models {
extern Model<DiscountGoodsList> discountGoodsList;
extern Model<ShenmiShopInfo> shenmiShopInfo;
extern Model<VipMallInfo> vipMallInfo;
}  // namespace models
