#pragma once
// Messages about the player's magic treasures.
#include <vector>

#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"
#include "protocol/values.h"

struct FabaoItemInfo {
  int id = 0, level = 0, exp = 0;
  void fields(auto& io) { io.byte(id).int32(level).int32(exp); }
};
struct FabaoList {  // the treasures that have changed
  std::vector<FabaoItemInfo> treasures;
  void fields(auto& io) { io.template list<int16_t>(treasures); }
};

struct FabaoAdvanceRequest {
  int id = 0;     // treasure to upgrade
  int count = 0;  // number of its pieces to spend
  void fields(auto& io) { io.byte(id).int32(count); }
};

MESSAGE(FABAO_ADVANCE, 20109, FabaoAdvanceRequest, NotSent)
MESSAGE(FABAO_INFO, 20110, NotSent, FabaoList)

namespace CommonMessageAdder {
inline void sendFabaoAdv(int id, int count) { sendPaid(MessageType::FABAO_ADVANCE, {id, count}, MessageType::FABAO_INFO); }
}  // namespace CommonMessageAdder
