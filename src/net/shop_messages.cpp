/*
 * Connects the shop answers of the server to the shop models and to tips for the player. The
 * registration function installs one handler per message type. Lists and updates go straight into
 * a model, while the answers to ordinary and discounted purchases show a success or failure tip.
 */
#include "net/shop_messages.h"

#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/shop_info.h"
#include "protocol/items.h"

static void showPurchaseResult(bool success) { notice().showTip(texts(success ? "common.btnlabel34" : "common.btnlabel35")); }

static void onDiscountPurchase(ShopDiscountBuy& answer) {
  showPurchaseResult(answer.success);
  // The count changes only if the purchase succeeded and the list still has an offer with this id,
  // so a refused purchase shows its tip and leaves the offer as it was.
  if (auto offer = models::discountGoodsList->getInfo(answer.id); offer && answer.success) offer->updateCount(answer.count);
}

void registerShopMessages() {
  auto& server = serverSocket();
  server.on<GoodsAnswer>(MessageType::GOODS_BUY, [](auto& answer) { showPurchaseResult(answer.success); });
  server.on<ShopDiscount>(MessageType::SHOP_DISCOUNT, [](auto& list) { models::discountGoodsList->update(list); });
  server.on<ShopDiscountBuy>(MessageType::SHOP_DISCOUNT_BUY, onDiscountPurchase);
  server.on<ShenmiShopUpdate>(MessageType::SHENMI_SHOP_UPDATE, [](auto& list) { models::shenmiShopInfo->updateItemList(list); });
  server.on<OfferChoice>(MessageType::SHENMI_SHOP_BUY, [](auto& slot) { models::shenmiShopInfo->setItemBuy(slot.id); });
  server.on<VipMallUpdate>(MessageType::VIP_MALL_UPDATE, [](auto& mall) { models::vipMallInfo->update(mall); });
  // The answer does not contain the number of points left, so the client asks for it.
  server.on<OfferChoice>(MessageType::VIP_MALL_BUY, [](auto&) { CommonMessageAdder::sendVipMallUpdateInfo(); });
}
