#pragma once
// A request that costs something, or that takes the last free try. The second of two quick taps must not pay again, so the next one of
// its kind leaves only when the server has answered: in kind, by taking money, or with a word to the player. Loot is no answer.
#include "engine/services/socket.h"
#include "protocol/message_type.h"

// False: not sent. What is paid in goods, or may be free, names its answer if that is of another kind.
template <class Record>
bool sendPaid(int type, const Record& record, int answer = 0) {
  return serverSocket().sendOnce(type, record, {type, answer});
}
struct NoFields {
  void fields(auto&) {}
};
inline bool sendPaid(int type) { return sendPaid(type, NoFields{}); }
