/*
 * Checks whether the player can pay for a shop offer and has room for it, and sends the purchase.
 * The way in is quickBuy or shopBuy, which open a keypad whose answer goes to goodsBuy; a text
 * returned from there is shown as the refusal. The remaining functions compute what the player can
 * afford.
 */
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/goods/purse.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/shop_template.h"
#include "engine/base/log.h"
#include "protocol/shop.h"
#include "ui/kit/windows/number_panel.h"
#include "ui/rules/goods_info_tester.h"

namespace GoodsInfoTester {

// Bound gold counts for offers priced in GOLD, and then just if the caller asks for it.
static int64_t usableBindGold(const ShopGoodsTemplateInfo& offer, bool withBindGold) {
  return withBindGold && offer.payType == PayType::GOLD ? purse::balance(PayType::BINGDGOLD) : 0;
}

std::string goodsBuy(const ShopGoodsTemplateInfo& offer, int count, bool buyAndUse) {
  bool needsBalance = offer.payType == PayType::GOLD || offer.payType == PayType::BINGDGOLD || offer.payType == PayType::COPPER;
  if (needsBalance && !purse::has(offer.totalPrice(count))) {
    // Opens a second keypad that offers copper, while the first still receives the shortage as its
    // refusal.
    if (offer.payType == PayType::COPPER) quickBuy(CategoryType::QUCIK_BUY_COPPER_ID, true);
    return purse::shortage(offer.payType);
  }
  // Goods that are used at once need no room in the bag.
  if (!buyAndUse && !models::goodsInfoList->hasRoomFor(offer.goodsTemplateId, count)) return texts("GoodsInfoTester.text4");
  return refusalUnless(CommonMessageAdder::goodsBuy(offer.shopId, count, buyAndUse));
}

std::string refusalUnless(bool sent) { return sent ? "" : texts(Word::purchasePending); }

void shopBuy(const ShopGoodsTemplateInfo& offer, bool buyAndUse) {
  // The callback copies the offer, because it runs after the caller's reference may have ended.
  NumberPanel::showShopGoodsTemplate(offer, {.buyAndUse = buyAndUse}, [offer, buyAndUse](int count) {
    return count > 0 ? goodsBuy(offer, count, buyAndUse) : texts("QuickBuyPanel.text1");
  });
}

void quickBuy(int goodsTemplateId, bool buyAndUse) {
  if (auto* offer = allTemplates::shopTemplateList->getTemplateByGoodsTemplateId(ShopType::SHOP_FORGE, goodsTemplateId))
    return shopBuy(*offer, buyAndUse);
  logOnce(formatText("quick buy %s", goodsTemplateId),
          formatText("%s%s%s", int{ShopType::SHOP_FORGE}, texts("QuickBuyPanel.text2"), goodsTemplateId));
}

bool shopGoodsMoneyCheck(const ShopGoodsTemplateInfo& offer, int count, bool showTip, bool withBindGold) {
  if (offer.payType == PayType::VIPSCORE) return true;  // the server checks it
  Price price = offer.totalPrice(count);
  // A total of 300 with 120 bound gold leaves 180 to test.
  price.amount -= usableBindGold(offer, withBindGold);
  return showTip ? purse::check(price) : purse::has(price);
}

int64_t getCanBuyCount(const ShopGoodsTemplateInfo& offer, bool withBindGold) {
  if (offer.payType == PayType::VIPSCORE) return 0;
  // A price of 0 must not reach the division. A balance of 250 plus 100 bound gold at a price of
  // 100 gives 3.
  return offer.price <= 0 ? NumberPanel::MAX_COUNT : (purse::balance(offer.payType) + usableBindGold(offer, withBindGold)) / offer.price;
}

}  // namespace GoodsInfoTester
