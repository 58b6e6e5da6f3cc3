#pragma once
// What a new server and holidays give away.
#include "engine/services/socket.h"
#include "protocol/message_type.h"

MESSAGE(ACTIVE_OS_AWARD, 20004)
MESSAGE(ACTIVE_OS_INFO, 20005)

struct OpenAwardRequest {
  int id = 0;
  void fields(auto& io) { io.int32(id); }
};  // a row of the table of a new server's awards

struct OpenSelfInfo {  // how far the player is with one of these rows
  int id = 0, time = 0;
  int count = 0;  // how often it was claimed
  int sign = 0;   // what the player had recharged when it began
  void fields(auto& io) { io.int32(id).int32(time).int32(count).int32(sign); }
};
struct OpenProgress {  // ACTIVE_OS_INFO
  std::vector<OpenSelfInfo> rows;
  void fields(auto& io) { io.template list<int32_t>(rows); }
};

namespace CommonMessageAdder {
inline void getOpenAward(int id) { serverSocket().send(MessageType::ACTIVE_OS_AWARD, OpenAwardRequest{id}); }
}  // namespace CommonMessageAdder
