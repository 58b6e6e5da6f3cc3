/*
 * Gives the layout of the messages for using, moving, selling, fusing and looking up items, and
 * for drops on the ground. A request starts in one of the CommonMessageAdder functions, which
 * fills its record and hands it to serverSocket(). Each fields() names the members in the order
 * and width in which they travel, so order and widths must match what the server uses. Using,
 * moving and picking up have no answer under their own number; slot contents arrive in
 * ITEM_PLACE_UPDATE and drops in the three TARGET_DROPITEM messages.
 */
#pragma once
// Messages about items in the bag, worn equipment, and items on the ground.
#include <string>
#include <vector>

#include "core/server_time.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/values.h"

// Also part of ItemPlaceUpdate, GoodsQuery and the letters in mail.h, so a change to fields()
// changes the format of all of them.
struct GoodsRecord {
  int64_t goodsId = 0;  // identifies this one item; items of the same kind share the templateId
  int templateId = 0;
  bool isBind = false;
  int strengthLevel = 0, count = 0, position = 0;
  ServerTime date{};
  ServerTime validDate{};  // when the item expires
  int stage = 0, strengthTimes = 0;
  void fields(auto& io) {
    // The members are wider in memory than in the message: strengthLevel and stage travel in one
    // byte, count, position and strengthTimes in 16 bits.
    io.number(goodsId).int32(templateId).boolean(isBind).byte(strengthLevel).int16(count).int16(position);
    io.int32(date).int32(validDate).byte(stage).int16(strengthTimes);
  }
};

struct ItemPlaceUpdate {
  struct Slot {
    int position = 0;  // used if the slot is empty; otherwise `goods` has the position
    bool exists = false;
    int justGained = 0;  // above 0 = yes
    GoodsRecord goods;
    void fields(auto& io) {
      io.int32(position).boolean(exists);
      // Depends on `exists`, which the line above has just handled, so that line must stay first.
      // An empty slot 5 consists of 5 and false, and the next slot follows at once. Without the
      // condition, the bytes of that next slot would be taken for an item.
      if (exists) io.byte(justGained).record(goods);
    }
  };
  std::vector<Slot> slots;
  // The word `template` is needed because the type of io is a template parameter. The type in the
  // angle brackets belongs to the format: int32_t here, int16_t in the exchange list below.
  void fields(auto& io) { io.template list<int32_t>(slots); }
};

struct GoodsExchangeListRecord {
  struct Exchange {
    int id = 0, count = 0;
    void fields(auto& io) { io.int32(id).int32(count); }
  };
  std::vector<Exchange> exchanges;
  void fields(auto& io) { io.template list<int16_t>(exchanges); }
};

// Tells neither position nor item, so the answer alone does not show which fusion it belongs to.
struct GoodsAnswer {
  bool success = false;
  void fields(auto& io) { io.boolean(success); }
};
struct GoodsSell {
  int price1 = 0, price2 = 0;  // both 0: the item was thrown away
  std::string name;
  void fields(auto& io) { io.int32(price1).int32(price2).text(name); }
};
struct GoodsQuery {  // the item that a link refers to
  GoodsRecord goods;
  int gemLevel = 0;
  void fields(auto& io) { io.record(goods).int32(gemLevel); }
};
// Names a kind of item and an amount, not one particular item: there is no goodsId.
struct GoodsGainMsg {
  int templateId = 0, count = 0;
  void fields(auto& io) { io.int32(templateId).int32(count); }
};

struct GoodsUseRequest {
  int position = 0;
  void fields(auto& io) { io.int32(position); }
};
struct GoodsBatchUseRequest {
  int position = 0, count = 0;
  void fields(auto& io) { io.int32(position).int32(count); }
};
struct GoodsMoveRequest {
  int from = 0, to = 0, count = 1;  // `to` = -1 throws the item away
  void fields(auto& io) { io.int32(from).int32(to).int32(count); }
};
struct GoodsQueryRequest {
  int64_t userId = 0, goodsId = 0;
  void fields(auto& io) { io.number(userId).number(goodsId); }
};
struct GoodsSellRequest {
  int position = 0, count = 0;
  void fields(auto& io) { io.int32(position).int32(count); }
};
struct GoodsFusionRequest {
  int position = 0;
  void fields(auto& io) { io.int32(position); }
};

// Drops are known by their dropId: the messages for removal, update and pick-up refer to it and
// repeat nothing else about the drop.
struct TargetDropitemAdd {
  struct Drop {
    int dropId = 0, kind = 0, templateId = 0;
    int64_t ownerId = 0;
    int x = 0, y = 0;
    int state = 0;  // 1: only the owner may take it
    void fields(auto& io) { io.int32(dropId).byte(kind).int32(templateId).number(ownerId).int32(x).int32(y).byte(state); }
  };
  std::vector<Drop> drops;
  void fields(auto& io) { io.template list<int32_t>(drops); }
};
struct TargetDropitemRemove {
  std::vector<int> dropIds;
  // A plain int has no fields() of its own, so the list is told how to handle each element.
  void fields(auto& io) { io.template list<int32_t>(dropIds, EACH_INT); }
};
struct TargetDropitemUpdate {
  int dropId = 0, state = 0;
  void fields(auto& io) { io.int32(dropId).byte(state); }
};
struct PlayerGetDropitemRequest {
  int dropId = 0;
  void fields(auto& io) { io.int32(dropId); }
};

MESSAGE(GOODS_BATCH_USE, 20144, GoodsBatchUseRequest, NotSent)
MESSAGE(GOODS_EXCHANGE_LIST, 20147, NoFields, GoodsExchangeListRecord)
MESSAGE(GOODS_FUSION, 20148, GoodsFusionRequest, GoodsAnswer)
MESSAGE(GOODS_GAIN_MSG, 20149, NotSent, GoodsGainMsg)
MESSAGE(GOODS_MOVE, 20150, GoodsMoveRequest, NotSent)
MESSAGE(GOODS_QUERY, 20151, GoodsQueryRequest, GoodsQuery)
MESSAGE(GOODS_SELL, 20154, GoodsSellRequest, GoodsSell)
MESSAGE(GOODS_USE, 20159, GoodsUseRequest, NotSent)
MESSAGE(ITEM_PLACE_UPDATE, 20179, NotSent, ItemPlaceUpdate)
MESSAGE(PLAYER_GET_DROPITEM, 20238, PlayerGetDropitemRequest, NotSent)
MESSAGE(TARGET_DROPITEM_ADD, 20307, NotSent, TargetDropitemAdd)
MESSAGE(TARGET_DROPITEM_REMOVE, 20308, NotSent, TargetDropitemRemove)
MESSAGE(TARGET_DROPITEM_UPDATE, 20309, NotSent, TargetDropitemUpdate)

namespace CommonMessageAdder {
inline void sendGetExchangeList() { serverSocket().send(MessageType::GOODS_EXCHANGE_LIST); }
inline void goodsUse(int position) { serverSocket().send(MessageType::GOODS_USE, {position}); }
inline void goodsBatchUse(int position, int count) { serverSocket().send(MessageType::GOODS_BATCH_USE, {position, count}); }
// The braces fill the request by the order of its members. Both values have the same type, so
// swapping the members of GoodsQueryRequest would compile and send the ids the wrong way round.
// The same holds for the other requests with two or more numbers.
inline void goodsQuery(int64_t userId, int64_t goodsId) { serverSocket().send(MessageType::GOODS_QUERY, {userId, goodsId}); }
inline void goodsSell(int position, int count) { serverSocket().send(MessageType::GOODS_SELL, {position, count}); }
inline void goodsFusion(int position) { serverSocket().send(MessageType::GOODS_FUSION, {position}); }
// The count defaults to 1, so goodsMove(3, -1) sends 3, -1 and 1.
inline void goodsMove(int from, int to, int count = 1) { serverSocket().send(MessageType::GOODS_MOVE, {from, to, count}); }
}  // namespace CommonMessageAdder
