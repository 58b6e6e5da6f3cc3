#include "sandbox/server/session.h"

#include "protocol/account.h"

namespace sandbox {

static constexpr int MOST_ANSWERS = 200;  // most requests that are answered in one step; a normal client never sends as many

void Session::sendBytes(int type, std::string_view body) {
  if (closing_) return;
  if (type == trouble_.cut && !body.empty()) body.remove_suffix(1);
  std::string bytes = MessageCutter::wrap(type, body);
  if (type == trouble_.badLength) bytes.replace(0, 4, "\xff\xff\xff\x7f");
  late_.push_back({now_ + trouble_.delay, std::move(bytes)});
}

void Session::turnAway(int reason) {
  send(MessageType::ACCOUNT_LOST_CONNECT, AccountLostConnect{reason});
  close();
}

bool Session::next(int& type, std::string& body) {
  if (closing_ || answered_ == MOST_ANSWERS || !cutter_.next(type, body)) return false;
  ++answered_;
  if (type == trouble_.hangUp) close();
  return !closing_;
}

void Session::step(int64_t now) {
  constexpr int64_t SLEPT = 10000;  // ms; if the machine or this program has slept for longer, silence of the client does not count
  if (now - std::exchange(now_, now) > SLEPT) heardAt_ = now;
  if (std::exchange(answered_, 0) == MOST_ANSWERS) return;  // first answers the requests that have already arrived
  if (auto bytes = line_->receive(); !bytes.empty()) {
    heardAt_ = now;
    cutter_.push(bytes);
  }
}

void Session::flush() {
  for (; !late_.empty() && late_.front().due <= now_; late_.pop_front()) line_->send(late_.front().bytes);
  if (closing_ && late_.empty()) line_->close();
  closed_ = line_->state() == Transport::State::Closed;
}

}  // namespace sandbox
