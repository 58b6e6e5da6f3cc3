/*
 * Sends the player's actions on items and defines the few answers that have a form of their own.
 * Exchanging, blessing and opening paid boxes go through sendPaid; sorting, splitting and refining
 * go straight to the socket. Only GOODS_EXCHANGE and BLESS_USE are answered under their own
 * number.
 */
#pragma once
// Messages for sorting the bag, for splitting, exchanging and refining items, and for opening boxes that cost gold.
#include "engine/services/socket.h"
#include "protocol/companion_kind.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"

struct GoodsSplitRequest {
  // The stack is named by its position and not by a goodsId, so the position must still be current
  // when this is sent.
  int position = 0, count = 0;
  void fields(auto& io) { io.int32(position).int32(count); }
};

struct GoodsExchangeRequest {
  int exchangeId = 0, count = 0;
  // The count is one byte here, though an int32 in GoodsSplitRequest, so larger amounts need
  // several requests.
  void fields(auto& io) { io.int32(exchangeId).byte(count); }
};
struct GoodsExchange {
  enum Result : int { done = 1, tooLittle = 2, notOpen = 3, limitReached = 4 };
  int exchangeId = 0;
  // Starts as done, so it means something only after the answer has been read.
  Result result = done;
  void fields(auto& io) { io.int32(exchangeId).byte(result); }
};

struct BlessUseRequest {
  CompanionKind::Kind kind{};
  void fields(auto& io) { io.byte(kind); }
};
struct BlessUse {
  CompanionKind::Kind kind{};
  int gainedWish = 0;
  void fields(auto& io) { io.byte(kind).int16(gainedWish); }
};

struct ItemPayBoxRequest {
  int64_t goodsId = 0;
  int count = 1;
  void fields(auto& io) { io.number(goodsId).int16(count); }
};

struct JinglianRequest {  // uses up a piece of equipment to refine the one that a companion wears
  int64_t goodsId = 0;
  void fields(auto& io) { io.number(goodsId); }
};

MESSAGE(GOODS_EXCHANGE, 20146, GoodsExchangeRequest, GoodsExchange)
MESSAGE(GOODS_SPLIT, 20155, GoodsSplitRequest, NotSent)
MESSAGE(ITEM_ARRANGE, 20177, NoFields, NotSent)
MESSAGE(ITEM_PAY_BOX, 20178, ItemPayBoxRequest, NotSent)
MESSAGE(BLESS_USE, 20407, BlessUseRequest, BlessUse)
MESSAGE(JINGLIAN_INFO, 20433, JinglianRequest, NotSent)

namespace CommonMessageAdder {
inline void requestBagSorting() { serverSocket().send(MessageType::ITEM_ARRANGE); }
inline void goodsSplit(int position, int count) { serverSocket().send(MessageType::GOODS_SPLIT, {position, count}); }
inline void goodsExchange(int exchangeId, int count) { sendPaid(MessageType::GOODS_EXCHANGE, {exchangeId, count}); }
inline void useBless(CompanionKind::Kind kind) { sendPaid(MessageType::BLESS_USE, {kind}); }
// The default of 1 repeats the one in ItemPayBoxRequest; change both together.
inline void sendPayItem(int64_t goodsId, int count = 1) { sendPaid(MessageType::ITEM_PAY_BOX, {goodsId, count}); }
inline void jingLianEquip(int64_t goodsId) { serverSocket().send(MessageType::JINGLIAN_INFO, {goodsId}); }
}  // namespace CommonMessageAdder
