/*
 * Turns flat lines of shop offers into shops with tabs, and searches the result by offer, item or
 * currency. packRows() groups the lines and packs them, and derive() later completes each shop by
 * restoring the order of its offers and marking them with the shop's type. The searches walk
 * through shops, tabs and offers in stored order and return pointers to the stored offers, or null
 * if nothing matches.
 */
#include "data/static/goods/shop_template.h"

#include <algorithm>

#include "core/texts.h"
#include "core/words.h"
#include "data/static/goods/goods_template.h"
#include "data/static/table/define_table.h"
#include "engine/base/log.h"

namespace {
// A line of shop.txt: an offer with its shop and tab, so that every feature can add offers to any shop.
struct ShopLine {
  int shopType = 0;
  std::string tab;
  ShopGoodsTemplateInfo offer;
  void fields(auto& io) { io.int16(shopType).text(tab).record(offer); }
};

// Searches for the key and appends a new row if it is not found. The reference holds only until
// `rows` grows again, so it must be fetched anew for each line.
template <class Row, class Key>
Row& findOrAdd(std::vector<Row>& rows, Key Row::* key, const Key& wanted) {
  if (auto* known = findBy(rows, wanted, key)) return *known;
  rows.emplace_back().*key = wanted;
  return rows.back();
}
}  // namespace

template <>
std::string packRows<ShopTemplateList>(std::span<TableText> sources) {
  std::vector<ShopListTemplateInfo> shops;
  for (auto& source : sources)
    for (auto& line : source.records<ShopLine>()) {
      // Shops and tabs keep the order in which their first lines appear, and the lines of one tab
      // may be spread over several sources.
      auto& shop = findOrAdd(shops, &ShopListTemplateInfo::shopType, line.shopType);
      auto& goods = findOrAdd(shop.shopList, &ShopListTemplateInfo::Tab::name, line.tab).goods;
      // Each line goes to the front, so a tab is packed in reverse, and derive() turns it round
      // again. Lines A, B, C are packed as C, B, A and end up as A, B, C.
      goods.insert(goods.begin(), line.offer);
    }
  return ByteWriter().list<uint8_t>(shops).take();
}

Table<ShopTemplateList> allTemplates::shopTemplateList{20, "shop"};
Table<ShopLimitTemplateList> allTemplates::shopLimitTemplateList{56, "shopLimit"};
Table<MysticalShopTemplateList> allTemplates::mysticalShopTemplateList{103, "mysticalShop"};
Table<VipMallTemplateList> allTemplates::vipMallTemplateList{111, "vipMall"};

std::string ShopGoodsTemplateInfo::descript() const {
  return toNumber(descriptionId).value_or(0) > 0 ? descriptions(descriptionId) : texts(Word::none);
}

const GoodsTemplateInfo* ShopGoodsTemplateInfo::getGoodsTemplate() const {
  auto* goods = allTemplates::goodsTemplateList->getTemplate(goodsTemplateId);
  // The message is filed under the shopId, and callers still have to handle the null that follows.
  if (!goods) logOnce(formatText("shop %s", shopId), formatText("商店模板表%s的物品ID%s找不到", shopId, goodsTemplateId));
  return goods;
}

// Must run just once for each shop that was read, because a second run would reverse the offers
// again.
void ShopListTemplateInfo::derive() {
  for (auto& tab : shopList) {
    std::ranges::reverse(tab.goods);
    for (auto& offer : tab.goods) offer.shopType = shopType;
  }
}

// If several offers sell the item, the first one in the order of the tabs wins.
const ShopGoodsTemplateInfo* ShopListTemplateInfo::getShopGoodsTemplateInfo(int templateId) const {
  for (auto& tab : shopList)
    for (auto& offer : tab.goods)
      if (offer.goodsTemplateId == templateId) return &offer;
  return nullptr;
}

// Here shopId identifies a single offer, not a shop, so the search has to go through the offers of
// all shops.
const ShopGoodsTemplateInfo* ShopTemplateList::getTemplate(int shopId) const {
  for (auto& shop : getTemplates())
    for (auto& tab : shop.shopList)
      for (auto& offer : tab.goods)
        if (offer.shopId == shopId) return &offer;
  return nullptr;
}

const ShopGoodsTemplateInfo* ShopTemplateList::getTemplateByGoodsTemplateId(ShopType::Type shopType, int templateId) const {
  auto* shop = getShopList(shopType);
  return shop ? shop->getShopGoodsTemplateInfo(templateId) : nullptr;
}

ShopTemplateList::ForgeOffers ShopTemplateList::getForgeShopItems(int templateId) const {
  ForgeOffers offers;
  auto* shop = getShopList(ShopType::SHOP_FORGE);
  if (!shop) return offers;
  for (auto& tab : shop->shopList)
    for (auto& offer : tab.goods) {
      if (offer.goodsTemplateId != templateId) continue;
      // The loop does not stop at a match, so the last matching offer for each of the two
      // currencies wins. Offers in other currencies are passed over.
      if (offer.payType == PayType::GOLD) offers.gold = &offer;
      if (offer.payType == PayType::COPPER) offers.copper = &offer;
    }
  return offers;
}

bool ShopTemplateList::isSoldForGold(int templateId) const {
  for (auto& shop : getTemplates())
    for (auto& tab : shop.shopList)
      for (auto& offer : tab.goods)
        if (offer.goodsTemplateId == templateId && (offer.payType == PayType::GOLD || offer.payType == PayType::BINGDGOLD)) return true;
  return false;
}

const GoodsTemplateInfo* MallTemplateInfo::getGoodsTemplate() const {
  // The first entry stands for the whole list. The test for an empty list must come first, since
  // itemList[0] needs an entry.
  return itemList.empty() ? nullptr : allTemplates::goodsTemplateList->getTemplate(itemList[0].templateId);
}
