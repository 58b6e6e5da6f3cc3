/*
 * Turns purchases into messages and describes the records that list what is on offer. For the
 * limited offers, the mystical shop and the VIP mall, a plain send asks for the current state and
 * a paid send buys; the last two also have a paid refresh. Depending on the shop, a purchase names
 * a shop id, an offer, a slot or a template id. All of these are plain ints, so the compiler does
 * not notice when one is passed for another.
 */
#pragma once
// Messages for buying from the fixed shops, the limited offers, the mystical shop and the VIP mall.
#include <vector>

#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"

// Declared only, so that MESSAGE can name it; code that uses its members must include its
// definition.
struct GoodsAnswer;
struct GoodsBuyRequest {
  static constexpr int MAX_COUNT = 999;
  int shopId = 0, count = 0;
  bool buyAndUse = false;
  void fields(auto& io) { io.int32(shopId).int32(count).boolean(buyAndUse); }
};

// The shops whose offers are limited to a number of purchases.
namespace LimitedShop {
// The numbers are sent as a byte and run on from honour: prestige is 4, guild 5,
// newServerDiscounts 6 and newServerSpecials 7. Type{} gives 0, which is none of them.
enum Type : int { honour = 3, prestige, guild, newServerDiscounts, newServerSpecials };
}
struct ShopDiscountRequest {
  LimitedShop::Type type{};
  void fields(auto& io) { io.byte(type); }
};
struct ShopDiscount {
  struct Offer {
    int id = 0, canBuy = 0;
    void fields(auto& io) { io.int32(id).int32(canBuy); }
  };
  // Names the shop again, so that offers can be matched to the right one when several shops were
  // asked.
  LimitedShop::Type type{};
  std::vector<Offer> offers;
  void fields(auto& io) { io.byte(type).template list<int32_t>(offers); }
};

struct ShopDiscountBuyRequest {
  LimitedShop::Type type{};
  int id = 0, count = 0;
  void fields(auto& io) { io.byte(type).int32(id).int32(count); }
};
struct ShopDiscountBuy {
  bool success = false;
  int id = 0, count = 0;
  void fields(auto& io) { io.boolean(success).int32(id).int32(count); }
};

struct ShenmiShopUpdate {
  // The sandbox saves this record: new fields belong at its end.
  struct Offer {
    int templateId = 0;
    bool bought = false;
    void fields(auto& io) { io.int32(templateId).boolean(bought); }
  };
  std::vector<Offer> offers;
  void fields(auto& io) { io.template list<uint8_t>(offers); }
};

struct VipMallUpdate {
  int vipScore = 0;
  void fields(auto& io) { io.int32(vipScore); }
};

// Serves both as the request and as the answer, so a change to its fields affects both directions.
struct ShenmiShopBuy {
  int slotNumber = 0;
  void fields(auto& io) { io.int32(slotNumber); }
};
struct SaleItemRequest {
  int templateId = 0;
  void fields(auto& io) { io.int32(templateId); }
};
struct ShopDiscountUpdateRequest {
  int id = 0;  // of the offer
  void fields(auto& io) { io.int32(id); }
};

MESSAGE(DOUBLE_ELEVEN_THREE_BUY, 20101, SaleItemRequest, NotSent)
MESSAGE(GOODS_BUY, 20145, GoodsBuyRequest, GoodsAnswer)
MESSAGE(SHENMI_SHOP_BUY, 20271, ShenmiShopBuy, ShenmiShopBuy)
MESSAGE(SHENMI_SHOP_REFRESH, 20272, NoFields, NotSent)
MESSAGE(SHENMI_SHOP_UPDATE, 20273, NoFields, ShenmiShopUpdate)
MESSAGE(SHOP_DISCOUNT, 20274, ShopDiscountRequest, ShopDiscount)
MESSAGE(SHOP_DISCOUNT_BUY, 20275, ShopDiscountBuyRequest, ShopDiscountBuy)
MESSAGE(SHOP_DISCOUNT_UPDATE, 20276, ShopDiscountUpdateRequest, NotSent)
MESSAGE(VIP_MALL_BUY, 20341, SaleItemRequest, Unread)
MESSAGE(VIP_MALL_REFRESH, 20342, NoFields, NotSent)
MESSAGE(VIP_MALL_UPDATE, 20343, NoFields, VipMallUpdate)

namespace CommonMessageAdder {
inline bool goodsBuy(int shopId, int count, bool buyAndUse = false) { return sendPaid(MessageType::GOODS_BUY, {shopId, count, buyAndUse}); }
inline void sendShopDiscount(LimitedShop::Type type) { serverSocket().send(MessageType::SHOP_DISCOUNT, {type}); }
inline bool sendShopDiscountBuy(LimitedShop::Type type, int id, int count) {
  return sendPaid(MessageType::SHOP_DISCOUNT_BUY, {type, id, count});
}
inline void sendShopDiscountUpdate(int id) { serverSocket().send(MessageType::SHOP_DISCOUNT_UPDATE, {id}); }
// Only asks for the offers; sendShenmiUpdate, despite the similar name, is the one that pays for
// new ones.
inline void sendShenmiUpdateInfo() { serverSocket().send(MessageType::SHENMI_SHOP_UPDATE); }
inline void sendShenmiUpdate() { sendPaid(MessageType::SHENMI_SHOP_REFRESH); }  // replaces the offers, for gold
inline void sendShenmiBuy(int slotNumber) { sendPaid(MessageType::SHENMI_SHOP_BUY, {slotNumber}); }
inline void sendVipMallUpdateInfo() { serverSocket().send(MessageType::VIP_MALL_UPDATE); }
// The empty braces stand for NoFields and are there to reach the third argument. VIP_MALL_REFRESH
// has no answer record; VIP_MALL_UPDATE, named here, has one.
inline void sendVipMallUpdate() { sendPaid(MessageType::VIP_MALL_REFRESH, {}, MessageType::VIP_MALL_UPDATE); }
inline void sendVipMallBuy(int templateId) { sendPaid(MessageType::VIP_MALL_BUY, {templateId}); }
inline void sendDoubleElevenThreeBuy(int templateId) { sendPaid(MessageType::DOUBLE_ELEVEN_THREE_BUY, {templateId}); }
}  // namespace CommonMessageAdder
