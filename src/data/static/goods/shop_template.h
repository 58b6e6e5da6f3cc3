#pragma once
// What the shops sell, and for how much. The server decides about each purchase. The client uses these prices only to show them, and to
// check whether the player can afford a purchase before it asks the server.
#include <string>
#include <vector>

#include "data/static/goods/shop_type.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

struct GoodsTemplateInfo;

// One kind of goods at one price.
struct ShopGoodsTemplateInfo {
  enum Tag : int { none, fresh, hot, snapUp };

  int shopId = 0;  // id of this offer, which a purchase sends to the server
  int goodsTemplateId = 0;
  PayType::Type payType{};
  int price = 0, oldPrice = 0;
  int needOpenServerDays = 0;
  Tag tagType = none;
  int limitBuyCount = 0, totalBuyLimit = 0, needLevel = 0;
  std::string descriptionId;
  int shopType = 0;   // shop that has this offer
  int priceOff = 10;  // only for limited offers: price in tenths of the old price

  void fields(auto& io) {
    io.int32(shopId).int32(goodsTemplateId).byte(payType).int32(price).int32(oldPrice).int32(needOpenServerDays).byte(tagType);
    io.int32(limitBuyCount).int32(totalBuyLimit).int32(needLevel).text(descriptionId);
  }
  Price totalPrice(int64_t count = 1) const { return {payType, price * count}; }
  std::string descript() const;
  const GoodsTemplateInfo* getGoodsTemplate() const;  // if the goods table lacks the item, logs this and returns nullptr
};

struct ShopListTemplateInfo {
  struct Tab {
    std::string name;
    std::vector<ShopGoodsTemplateInfo> goods;  // in display order, as in shop.txt; the packed table has them in reverse
    void fields(auto& io) { io.text(name).template list<int16_t>(goods); }
  };
  int shopType = 0;
  std::vector<Tab> shopList;

  void fields(auto& io) { io.int16(shopType).template list<uint8_t>(shopList); }
  void derive();
  const ShopGoodsTemplateInfo* getShopGoodsTemplateInfo(int templateId) const;  // first offer of this item; nullptr if there is none
};

class ShopTemplateList : public TemplateList<ShopListTemplateInfo, &ShopListTemplateInfo::shopType, uint8_t> {
 public:
  struct ForgeOffers {
    const ShopGoodsTemplateInfo *gold = nullptr, *copper = nullptr;
  };
  const ShopListTemplateInfo* getShopList(int shopType) const { return TemplateList::getTemplate(shopType); }
  const ShopGoodsTemplateInfo* getTemplate(int shopId) const;
  const ShopGoodsTemplateInfo* getTemplateByGoodsTemplateId(ShopType::Type shopType, int templateId) const;
  ForgeOffers getForgeShopItems(int templateId) const;
  bool isSoldForGold(int templateId) const;  // whether any shop sells the item for gold, bound or not
};

// An offer whose purchases the server counts.
struct ShopLimitTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  static constexpr int NO_LIMIT = 10000;  // this count and higher ones mean that there is no limit

  int type = 0;  // list that shows the offer: 3 and 4 in the store, 5 in the guild, 6 and 7 on a new server
  int id = 0;
  int totalCount = 0;  // how many all players together can buy
  int limitCount = 0;  // how many one player can buy
  int needLevel = 0, needLeagueLevel = 0;
  ShopGoodsTemplateInfo offer;  // shown and bought like an offer of any other shop

  void fields(auto& io) {
    io.int32(id).byte(type).int32(offer.goodsTemplateId).byte(offer.payType).int32(offer.oldPrice).int32(offer.price);
    io.int32(totalCount).int32(limitCount).int16(needLevel).byte(needLeagueLevel).byte(offer.priceOff).text(offer.descriptionId);
  }
  void derive() { offer.shopId = id; }
  bool isLimited() const { return limitCount < NO_LIMIT; }
};
class ShopLimitTemplateList : public TemplateList<ShopLimitTemplateInfo, &ShopLimitTemplateInfo::id> {};

// An offer of the mystical shop or of the VIP mall: a bundle for one price.
struct MallTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int templateId = 0;
  int vipLow = 0;                      // lowest VIP level that can buy it
  std::vector<CareerReward> itemList;  // the bundle is named after the first item
  int flag = 10;                       // price in tenths of the usual price
  PayType::Type payType{};
  int price = 0;
  int rate = 0, beginTime = 0, endTime = 0;  // chance and period of the offer; only for the server

  const GoodsTemplateInfo* getGoodsTemplate() const;

 protected:
  void offer(auto& io) {
    column::rewards(io, itemList);
    io.int32(flag).byte(payType).int32(price).int16(rate).int32(beginTime).int32(endTime);
  }
};
struct MysticalShopTemplateInfo : MallTemplateInfo {
  int vip = 0;
  void fields(auto& io) { offer(io.int32(templateId).byte(vip)); }
};
struct VipMallTemplateInfo : MallTemplateInfo {
  int vipTop = 0;
  void fields(auto& io) { offer(io.int32(templateId).byte(vipLow).byte(vipTop)); }
};
class MysticalShopTemplateList : public TemplateList<MysticalShopTemplateInfo, &MysticalShopTemplateInfo::templateId> {};
class VipMallTemplateList : public TemplateList<VipMallTemplateInfo, &VipMallTemplateInfo::templateId> {};

namespace allTemplates {
extern Table<ShopTemplateList> shopTemplateList;
extern Table<ShopLimitTemplateList> shopLimitTemplateList;
extern Table<MysticalShopTemplateList> mysticalShopTemplateList;
extern Table<VipMallTemplateList> vipMallTemplateList;
}  // namespace allTemplates
