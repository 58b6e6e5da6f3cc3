#pragma once
// What a new server and holidays give away.
#include "engine/services/socket.h"
#include "protocol/message_type.h"

struct OpenAwardRequest {
  int id = 0;
  void fields(auto& io) { io.int32(id); }
};  // a row of the table of a new server's awards

namespace CommonMessageAdder {
inline void getOpenAward(int id) { serverSocket().send(MessageType::ACTIVE_OS_AWARD, OpenAwardRequest{id}); }
}  // namespace CommonMessageAdder
