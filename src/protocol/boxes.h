#pragma once
// Messages about treasure boxes, which take some time to open.
#include <vector>

#include "core/server_time.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"
#include "protocol/values.h"

struct BoxItemInfo {
  static constexpr int SLOTS = 3;
  int index = 0;  // the slot, counted from 1
  int itemTemplateId = 0;
  ServerTime endTime{};  // when the box can be opened
  void fields(auto& io) { io.byte(index).int32(itemTemplateId).int32(endTime); }
  friend bool operator==(const BoxItemInfo&, const BoxItemInfo&) = default;
};
struct BoxUpdate {  // slots missing in this list are empty
  std::vector<BoxItemInfo> slots;
  void fields(auto& io) { io.template list<uint8_t>(slots); }
};

struct BoxAward {
  struct Item {
    int templateId = 0, count = 0, strengthLevel = 0, stage = 0;
    void fields(auto& io) { io.int32(templateId).int16(count).byte(strengthLevel).byte(stage); }
  };
  Item extraA, extraB;  // further contents, if their count is above 0
  std::vector<Item> items;
  void fields(auto& io) {
    io.int32(extraA.templateId).int16(extraA.count).int32(extraB.templateId).int32(extraB.count);
    io.template list<int16_t>(items);
  }
};

struct BoxMoveRequest {
  int slotNumber = 0;
  int64_t goodsId = 0;  // the box to put into the slot
  void fields(auto& io) { io.byte(slotNumber).number(goodsId); }
};
struct BoxFetchRequest {
  static int64_t getGoldBySec(int64_t seconds) { return seconds / 240 + 1; }  // price in gold for opening a box that many seconds early
  int slotNumber = 0;
  bool pay = false;  // opens the box early, for gold
  void fields(auto& io) { io.byte(slotNumber).boolean(pay); }
};

MESSAGE(BOX_AWARD, 20026, NotSent, BoxAward)
MESSAGE(BOX_FETCH, 20027, BoxFetchRequest, NotSent)
MESSAGE(BOX_MOVE, 20028, BoxMoveRequest, NotSent)
MESSAGE(BOX_UPDATE, 20029, NotSent, BoxUpdate)

namespace BoxMessageSender {
inline void sendBoxMove(int slotNumber, int64_t goodsId) { serverSocket().send(MessageType::BOX_MOVE, {slotNumber, goodsId}); }
inline void sendBoxFetch(int slotNumber, bool pay) { sendPaid(MessageType::BOX_FETCH, {slotNumber, pay}, MessageType::BOX_UPDATE); }
}  // namespace BoxMessageSender
