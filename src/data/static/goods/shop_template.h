#pragma once
// What the shops sell, and for how much. The server decides; prices here only tell what is shown and whether the player may ask.
#include <string>
#include <vector>

#include "data/static/goods/shop_type.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

struct GoodsTemplateInfo;

// One kind of goods at one price.
struct ShopGoodsTemplateInfo {
  enum Tag : int { none, fresh, hot, snapUp };

  int shopId = 0;  // of this offer: a purchase names it
  int goodsTemplateId = 0;
  int payType = 0, price = 0, oldPrice = 0;
  int needOpenServerDays = 0;
  int tagType = none;
  int limitBuyCount = 0, totalBuyLimit = 0, needLevel = 0;
  std::string descriptionId;
  int shopType = 0;   // of its shop
  int priceOff = 10;  // of a limited offer, in tenths of the old price

  void fields(auto& io) {
    io.int32(shopId).int32(goodsTemplateId).byte(payType).int32(price).int32(oldPrice).int32(needOpenServerDays).byte(tagType);
    io.int32(limitBuyCount).int32(totalBuyLimit).int32(needLevel).text(descriptionId);
  }
  Price priceOf(int64_t count = 1) const { return {payType, price * count}; }
  std::string descript() const;
  const GoodsTemplateInfo* getGoodsTemplate() const;  // none, and a line in the log, if the goods table lacks it
};

struct ShopListTemplateInfo {
  struct Tab {
    std::string name;
    std::vector<ShopGoodsTemplateInfo> goods;  // as they are shown: the reverse of the file
    void fields(auto& io) { io.text(name).template list<int16_t>(goods); }
  };
  int shopType = 0;
  std::vector<Tab> shopList;

  void fields(auto& io) { io.int16(shopType).template list<uint8_t>(shopList); }
  void derive();
  const ShopGoodsTemplateInfo* getShopGoodsTemplateInfo(int goodsId) const;  // the first that sells it
};

class ShopTemplateList : public TemplateList<ShopListTemplateInfo, &ShopListTemplateInfo::shopType, uint8_t> {
 public:
  struct ForgeOffers {
    const ShopGoodsTemplateInfo *gold = nullptr, *copper = nullptr;
  };
  const ShopListTemplateInfo* getShopList(int shopType) const { return TemplateList::getTemplate(shopType); }
  const ShopGoodsTemplateInfo* getTemplate(int shopId) const;
  const ShopGoodsTemplateInfo* getTemplateByGoodsTemplateId(int shopType, int goodsId) const;
  ForgeOffers getForgeShopItems(int goodsId) const;
  bool sellsForGold(int goodsId) const;  // bound or not
};

// An offer whose purchases the server counts.
struct ShopLimitTemplateInfo {
  static constexpr auto REPEATED = RepeatedKey::firstCounts;
  static constexpr int NO_LIMIT = 10000;  // and more

  int type = 0;  // the list that shows it: 3 and 4 in the store, 5 the guild's, 6 and 7 of a new server
  int id = 0;
  int totalCount = 0, limitCount = 0;  // for all players, for one
  int needLevel = 0, needLeagueLevel = 0;
  ShopGoodsTemplateInfo offer;  // so that it is shown and bought like any other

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
  static constexpr auto REPEATED = RepeatedKey::firstCounts;
  int templateId = 0;
  int vipLow = 0;                              // who may buy it
  std::vector<std::vector<int64_t>> itemList;  // {goods id, count, career, strength level, stage}; the first gives the name
  int flag = 10;                               // the discount, in tenths of the usual price
  int payType = 0, price = 0;
  int rate = 0, beginTime = 0, endTime = 0;  // how often and when the server draws it

  const GoodsTemplateInfo* getGoodsTemplate() const;

 protected:
  void offer(auto& io) {
    column::numberLists(io, itemList);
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
