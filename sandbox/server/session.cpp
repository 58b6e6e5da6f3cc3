/*
 * Passes requests and messages between one client's transport and the server. step() sets the time
 * and feeds received bytes to the cutter, takeRequest() hands out whole requests, and flush()
 * sends the queued messages that are due by that time.
 */
#include "sandbox/server/session.h"

#include "protocol/account.h"

namespace sandbox {

static constexpr int MAX_REQUESTS_PER_STEP = 200;  // a normal client never sends as many

void Session::sendBytes(int type, std::string_view body) {
  if (isClosing_) return;
  // Cut before wrapping, so that the message is framed around the shorter body.
  if (type == faults_.truncatedType && !body.empty()) body.remove_suffix(1);
  std::string bytes = MessageCutter::wrap(type, body);
  if (type == faults_.badLengthType) bytes.replace(0, 4, "\xff\xff\xff\x7f");
  unsentMessages_.push_back({nowMs_ + faults_.delayMs, std::move(bytes)});
}

void Session::closeWithReason(int reason) {
  // The reason must be sent first, since sendBytes() drops everything once close() has been
  // called.
  send(MessageType::ACCOUNT_LOST_CONNECT, {AccountLostConnect::Reason{reason}});
  close();
}

bool Session::takeRequest(int& type, std::string& body) {
  if (isClosing_ || requestsInThisStep_ == MAX_REQUESTS_PER_STEP) return false;
  if (!cutter_.next(type, body)) return false;
  ++requestsInThisStep_;
  if (type == faults_.hangUpType) close();
  return !isClosing_;
}

void Session::step(int64_t nowMs) {
  constexpr int64_t MIN_SERVER_PAUSE_MS = 10000;  // if the machine or this program has slept, silence of the client does not count
  int64_t previousMs = std::exchange(nowMs_, nowMs);
  if (nowMs - previousMs > MIN_SERVER_PAUSE_MS) lastMessageAtMs_ = nowMs;
  int previousRequests = std::exchange(requestsInThisStep_, 0);
  if (previousRequests == MAX_REQUESTS_PER_STEP) return;  // first answers the requests that have already arrived
  auto bytes = transport_->receive();
  if (bytes.empty()) return;
  lastMessageAtMs_ = nowMs;
  cutter_.push(bytes);
}

void Session::flush() {
  // Only the front is checked, so messages leave in the order in which they were queued, even if a
  // later one is due sooner.
  while (!unsentMessages_.empty() && unsentMessages_.front().dueAtMs <= nowMs_) {
    transport_->send(unsentMessages_.front().bytes);
    unsentMessages_.pop_front();
  }
  // Delayed messages hold back the closing too.
  if (isClosing_ && unsentMessages_.empty()) transport_->close();
  isClosed_ = transport_->state() == Transport::State::Closed;
}

}  // namespace sandbox
