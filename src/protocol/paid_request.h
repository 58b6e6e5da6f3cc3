#pragma once
// A request that costs something, or that takes the last free try: two quick taps pay once.
//
// The same request with the same content is a second tap, and is not sent
// - while the first one waits for its answer, 3 s at most after it has arrived (`Socket::sendOnce`). The server answers in kind, by taking
//   money (`net/goods_messages.cpp`) or with a word to the player (`net/system_messages.cpp`). Loot is no answer;
// - for 0.2 s at the same place (`SecondTap::repeats`): on a fast line the answer is there before the second tap.
// A window that closes by its request stays open when that was not sent. Orders for real money are in `ui/rules/payment.cpp`.
#include "engine/app/touches.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"

// False: not sent. What is paid in goods, or may be free, names its answer if that is of another kind.
template <class Record>
bool sendPaid(int type, const Record& record, int answer = 0, int64_t patience = 3000) {
  ByteWriter body;
  body.record(record);
  std::string message = MessageCutter::wrap(type, body.bytes());
  return !touches().repeats(message) && serverSocket().sendOnce(message, {type, answer}, patience);
}
struct NoFields {
  void fields(auto&) {}
};
inline bool sendPaid(int type) { return sendPaid(type, NoFields{}); }

// For what he is not asked about, since this time it is free or paid with what he holds. The next one may take his gold, also if it is
// for something else: it waits for the answer until a line that is silent for so long has been closed.
template <class Record = NoFields>
bool sendUnasked(int type, int answer = 0, const Record& record = {}) {
  constexpr int64_t UNTIL_CLOSED = 30'000;  // ms
  return !serverSocket().awaits(type) && sendPaid(type, record, answer, UNTIL_CLOSED);
}
