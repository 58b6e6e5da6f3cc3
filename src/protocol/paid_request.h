#pragma once
// Requests that cost something or use up the last free attempt. A quick double tap pays only once.
//
// A request with the same type and content counts as a second tap and is not sent:
// - While the first request waits for its answer, but at most 3 s after it has reached the server (`Socket::sendOnce`). The answer is a
//   message of the same type, a payment (`net/goods_messages.cpp`) or a text for the player (`net/system_messages.cpp`). Received items do
//   not count as an answer.
// - For 0.2 s, if both taps are at the same place on the screen (`TapGuard::acceptTap`), because on a fast connection the answer arrives
//   before the second tap.
//
// A window that closes when it sends its request must stay open if the request was not sent. Payments with real money are in
// `ui/rules/payment.cpp`.
#include "engine/app/touches.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"

// Returns false if the request was not sent. If the server answers with a message of another type, name that message in `answer`. Only a
// request that always costs money can do without `answer`, because then the payment counts as one.
template <class Record, class Answer = Unread>
bool sendPaid(ClientMessage<Record> type, const std::type_identity_t<Record>& request, ServerMessage<Answer> answer = {},
              int64_t timeoutMs = 3000) {
  static_assert(!std::is_same_v<Answer, NotSent>, "the server never sends this answer");
  ByteWriter body;
  body.record(request);
  std::string message = MessageCutter::wrap(type, body.bytes());
  return touches().acceptTap(message) && serverSocket().sendOnce(message, {type, answer}, timeoutMs);
}
inline bool sendPaid(ClientMessage<NoFields> type) { return sendPaid(type, {}); }

// For requests that the player does not confirm, because this time they are free or paid with items. The next request of the same type may
// cost gold. So no request of this type is sent until the answer has arrived, even if its content differs. The wait is so long that a
// silent connection has been closed before the wait ends.
template <class Record, class Answer = Unread>
bool sendUnconfirmed(ClientMessage<Record> type, const std::type_identity_t<Record>& request, ServerMessage<Answer> answer = {}) {
  constexpr int64_t TIMEOUT_MS = 30'000;
  return !serverSocket().isAwaiting(type) && sendPaid(type, request, answer, TIMEOUT_MS);
}
inline bool sendUnconfirmed(ClientMessage<NoFields> type) { return sendUnconfirmed(type, {}); }
