#pragma once
// A request that costs something, or that takes the last free try. The second of two quick taps must not pay again, so the next one of
// its kind leaves only when the server has answered: in kind, with money or goods, or with a word.
#include "engine/services/socket.h"
#include "protocol/message_type.h"

template <class Record>
void sendPaid(int type, const Record& record, int answer = 0) {  // the answer, if it is none of those
  using namespace MessageType;
  serverSocket().sendOnce(type, record, {type, answer, UPDATE_SELF_MONEY, ITEM_PLACE_UPDATE, SYS_MESS});
}
struct NoFields {
  void fields(auto&) {}
};
inline void sendPaid(int type) { sendPaid(type, NoFields{}); }
