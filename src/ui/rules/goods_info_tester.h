#pragma once
// The player's actions with items. Each function checks the rules, tells the player if something is not possible, and sends the request.
// The final decision is the server's.
//
// The bag may change while a tooltip, keypad or question is open. Therefore each request is sent with the item's current place, and nothing
// is sent for an item that is gone.
#include <string>

#include "data/model/goods/goods_info.h"

struct ShopGoodsTemplateInfo;

namespace GoodsInfoTester {
// The current state of an item that the caller knows. nullptr if it has left the bag, or while the bag is being sorted.
Ref<GoodsInfo> findInBag(const Ref<GoodsInfo>& goods);

std::string refusalToUse(const GoodsInfo& goods);  // why the player cannot use the item; empty if it can be used

void useGoods(const Ref<GoodsInfo>& goods);
void batchUseGoods(const Ref<GoodsInfo>& goods);  // asks for the number first
void goodsEquip(const Ref<GoodsInfo>& goods);     // asks before it replaces a worn piece
void wear(const GoodsInfo& goods);                // puts it on without asking
void throwAway(const Ref<GoodsInfo>& goods);
void goodsDisboard(const Ref<GoodsInfo>& goods);
void sellGoods(const Ref<GoodsInfo>& goods);  // sells the whole stack

// Buying, in goods_purchase.cpp.
std::string goodsBuy(const ShopGoodsTemplateInfo& offer, int count, bool buyAndUse = false);  // returns the refusal; empty if sent
std::string refusalUnless(bool sent);  // result for a keypad: empty if sent, otherwise a text that keeps it open
void shopBuy(const ShopGoodsTemplateInfo& offer, bool buyAndUse = false);  // asks for the number first
void quickBuy(int goodsTemplateId, bool buyAndUse = false);                // buys a missing item, if the shop of the forge sells it
bool shopGoodsMoneyCheck(const ShopGoodsTemplateInfo& offer, int count, bool showTip = false, bool withBindGold = false);
int64_t getCanBuyCount(const ShopGoodsTemplateInfo& offer, bool withBindGold = false);

// Offering an item to the player, in item_offers.cpp.
void checkBetterEquip();  // offers the piece of equipment with the highest gain
void checkCanUseItem();   // offers an item of the bag that the player can use
bool checkAItemIsCanUse(const Ref<GoodsInfo>& goods);
void offerItemsAgain();  // also those that the player has declined
}  // namespace GoodsInfoTester
