#pragma once
// What the player does with items: asks the rules first, says why not, and sends the request. The server decides.
//
// The bag may change while a tip, keypad or question is open. So each request names the place where the item lies when it is sent,
// and none is sent for an item that is gone.
#include <string>

#include "data/model/goods/goods_info.h"

struct ShopGoodsTemplateInfo;

namespace GoodsInfoTester {
Ref<GoodsInfo> findInBag(const Ref<GoodsInfo>& seen);  // the same item as it is now; none if it has left the bag, or while that is sorted

std::string refusalToUse(const GoodsInfo& goods);  // "" = the player may use it

void useGoods(const Ref<GoodsInfo>& goods, bool showTip = false);  // showTip: also says what the player can see by himself
void batchUseGoods(const Ref<GoodsInfo>& goods);                   // asks how many
void goodsEquip(const Ref<GoodsInfo>& goods);                      // asks before it replaces what is worn
void wear(const GoodsInfo& held);                                  // at once
void throwAway(const Ref<GoodsInfo>& goods);
void goodsDisboard(const Ref<GoodsInfo>& goods);
void sellGoods(const Ref<GoodsInfo>& goods);  // the whole stack

// Buying (goods_purchase.cpp).
std::string goodsBuy(const ShopGoodsTemplateInfo& offer, int count, bool buyAndUse = false);  // gives the refusal; "" = sent
std::string refusalUnless(bool sent);                                                         // keeps the keypad open
void shopBuy(const ShopGoodsTemplateInfo& offer, bool buyAndUse = false);                     // asks how many
void quickBuy(int goodsTemplateId, bool buyAndUse = false);  // the same for something missing, if the forge's shop sells it
bool shopGoodsMoneyCheck(const ShopGoodsTemplateInfo& offer, int count, bool showTip = false, bool withBindGold = false);
int64_t getCanBuyCount(const ShopGoodsTemplateInfo& offer, bool withBindGold = false);

// Offering an item to the player (item_offers.cpp).
void checkBetterEquip();  // the piece that brings most
void checkNewEquip();     // the same, among those that he has not chosen about yet
void checkCanUseItem();
bool checkAItemIsCanUse(const Ref<GoodsInfo>& goods);
}  // namespace GoodsInfoTester
