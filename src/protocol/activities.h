#pragma once
// Messages about the awards for the first days of a new server.
#include "engine/services/socket.h"
#include "protocol/message_type.h"

struct OpenAwardRequest {
  int awardId = 0;  // a row of the table of awards for new servers
  void fields(auto& io) { io.int32(awardId); }
};

struct OpenSelfInfo {  // the player's progress with one row of the table of awards for new servers
  int id = 0, time = 0;
  int count = 0;  // number of claims
  int sign = 0;   // gold that the player had already bought or spent when the event of this row began
  void fields(auto& io) { io.int32(id).int32(time).int32(count).int32(sign); }
};
struct OpenProgress {
  std::vector<OpenSelfInfo> rows;
  void fields(auto& io) { io.template list<int32_t>(rows); }
};

MESSAGE(ACTIVE_OS_AWARD, 20004, OpenAwardRequest, NotSent)
MESSAGE(ACTIVE_OS_INFO, 20005, NotSent, OpenProgress)

namespace CommonMessageAdder {
inline void getOpenAward(int awardId) { serverSocket().send(MessageType::ACTIVE_OS_AWARD, {awardId}); }
}  // namespace CommonMessageAdder
