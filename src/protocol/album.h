#pragma once
// The album of collected looks.
#include <vector>

#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/values.h"

struct CollectInfo {  // the album of costumes and companions; the k-th entry stands for series k, even if its `id` differs
  struct Series {
    int id = 0;
    std::vector<int> lookNumbers;
    void fields(auto& io) { io.byte(id).template list<uint8_t>(lookNumbers, EACH_SHORT); }
  };
  std::vector<Series> series;
  void fields(auto& io) { io.template list<uint8_t>(series); }
};

MESSAGE(COLLECT_INFO, 20415, NoFields, CollectInfo)

namespace CommonMessageAdder {
inline void sendGetCollectInfo() { serverSocket().send(MessageType::COLLECT_INFO); }
}  // namespace CommonMessageAdder
