/*
 * Turns the byte stream of one transport into typed messages and back, driven by step(). That
 * first waits for the transport to open and reports the result, then feeds what arrives to the
 * MessageCutter and passes each whole message to the handler of its type. sendOnce() also records
 * a wait, whose time starts when the transport no longer counts the message as unacknowledged. A
 * pipe in memory offers the same interface as TCP.
 */
#include "engine/services/socket.h"

#include <algorithm>
#include <optional>
#include <unordered_map>

#include "engine/app/app.h"
#include "engine/base/find.h"
#include "engine/base/handler.h"

namespace {
constexpr size_t MAX_MESSAGE_BYTES = 1 << 20;
// For all lists of a message together. Each entry may cost a search or a new view, and the message is handled within one frame.
constexpr int64_t MAX_LIST_ENTRIES = 4096;
constexpr int64_t RECENT_SILENCE_MS = 30'000;

std::function<std::string(int)>& typeNames() {
  static std::function<std::string(int)> names;
  return names;
}
std::string nameOf(int type) {
  std::string name = typeNames() ? typeNames()(type) : "";
  return "message " + (name.empty() ? std::to_string(type) : name);
}
}  // namespace

struct Socket::State {
  struct Wait {
    std::string message;
    std::vector<int> answerTypes;
    size_t sentBytesAfter;  // value of State::sentBytes after this message
    int64_t timeoutMs;
    int64_t endsAtMs = 0;  // 0 = the message has not reached the server yet
    bool isOver() const { return endsAtMs && timeMs() >= endsAtMs; }
    // An answer that comes before the message has reached the server belongs to something else, so
    // it does not end the wait.
    bool isAnsweredBy(int type) const { return endsAtMs && contains(answerTypes, type); }
  };
  std::unordered_map<int, Handler<ByteReader&>> handlers;
  std::function<std::unique_ptr<Transport>(const std::string&, int)> makeTransport = tcpTransport;
  std::unique_ptr<Transport> transport;
  std::vector<Wait> waits;
  size_t sentBytes = 0;  // since the connection began
  std::string lastMessage;
  std::optional<int64_t> lastSilentAtMs;
  MessageCutter cutter;
  std::string bodyBuffer;    // of step(), kept so that its memory is not allocated in every frame
  bool isOpen = false;       // connected, and `onConnect` has been called
  int connectionNumber = 0;  // changes when the connection is closed, which a message handler may do
  LifeLine owner;
  std::function<void(bool)> onConnect;

  void send(std::string message) {
    sentBytes += message.size();
    transport->send(message);
    lastMessage = std::move(message);
  }
  void updateWaits(bool isSilent) {  // while the server is silent, all waits start again, because the answers may be lost
    if (waits.empty() || !transport) return;
    // With 500 bytes sent and 200 unacknowledged, 300 have arrived: a wait with sentBytesAfter 300
    // starts, one with 400 does not yet.
    size_t arrivedBytes = sentBytes - transport->unacknowledgedBytes();
    for (auto& wait : waits)
      if ((isSilent || !wait.endsAtMs) && arrivedBytes >= wait.sentBytesAfter) wait.endsAtMs = timeMs() + wait.timeoutMs;
    // Comes after the restart above, so that a wait which ran out during a silence gets its full
    // time again instead of being dropped.
    std::erase_if(waits, [](auto& wait) { return wait.isOver(); });
  }
};

Socket& serverSocket() {
  static Socket socket;
  return socket;
}

Socket::Socket() : state_(std::make_unique<State>()) {}
Socket::~Socket() = default;

void Socket::connect(std::string host, int port, Owner& owner, std::function<void(bool)> done) {
  close();
  state_->owner = owner.lifeLine();
  state_->onConnect = std::move(done);
  // The result is found by a later step(), so `done` is not called from within connect().
  state_->transport = state_->makeTransport(host, port);
}

void Socket::close() {
  // Tells receiveMessages() that a handler has closed or replaced the connection it is reading
  // from.
  ++state_->connectionNumber;
  state_->transport.reset();
  // Half a message from the old connection must not be joined to the first bytes of the next one.
  state_->cutter = {};
  state_->waits.clear();
  state_->sentBytes = 0;
  state_->lastMessage.clear();
  state_->lastSilentAtMs.reset();
  state_->isOpen = false;
  state_->onConnect = {};
}

bool Socket::isConnected() const { return state_->isOpen; }
int64_t Socket::silenceMs() const { return state_->isOpen ? state_->transport->silenceMs() : 0; }
bool Socket::wasRecentlySilent() const { return state_->lastSilentAtMs && timeMs() - *state_->lastSilentAtMs < RECENT_SILENCE_MS; }

void Socket::onBytes(int type, std::function<void(ByteReader&)> handler) {
  if (hasHandler(type)) logLine(nameOf(type) + " has a second handler, so the first one is not called any more");
  state_->handlers[type] = std::move(handler);
}

void Socket::removeHandlers() { state_->handlers.clear(); }
bool Socket::hasHandler(int type) const { return state_->handlers.contains(type); }

void Socket::sendBytes(int type, std::string_view body) {
  if (!isConnected()) return;
  std::string message = MessageCutter::wrap(type, body);
  // While something is unacknowledged, the end of the stream is, and that is the last message. The
  // system still has to deliver it, so a copy would only arrive twice. Only the latest message is
  // compared: A, B, A is sent in full.
  bool isRepeated = isSilent() && message == state_->lastMessage && state_->transport->unacknowledgedBytes() > 0;
  if (!isRepeated) state_->send(std::move(message));
}

bool Socket::sendOnce(const std::string& message, std::vector<int> answerTypes, int64_t timeoutMs) {
  auto& waits = state_->waits;
  // Removes waits that have run out, which would otherwise still block the same message below.
  state_->updateWaits(isSilent());
  if (!isConnected() || contains(waits, message, &State::Wait::message)) return false;
  state_->send(message);
  // Must follow the send, which adds this message to sentBytes.
  waits.push_back({message, std::move(answerTypes), state_->sentBytes, timeoutMs});
  state_->updateWaits(isSilent());
  return true;
}

bool Socket::isAwaiting(int answerType) const {
  // Waits that have run out stay in the list until the next updateWaits(), so they are skipped
  // here.
  return std::ranges::any_of(state_->waits, [=](auto& wait) { return !wait.isOver() && contains(wait.answerTypes, answerType); });
}

void Socket::endWaits() {
  // Waits that have not started are kept: their message has not reached the server, so the answer
  // cannot be theirs.
  std::erase_if(state_->waits, [](auto& wait) { return wait.endsAtMs != 0; });
}

void Socket::deliver(int type, std::string_view body) { deliver(type, ByteReader(body)); }

void Socket::deliver(int type, ByteReader in) {
  // Done before the handler runs, so that the handler can send the same message with sendOnce()
  // again. It also happens if the type has no handler.
  std::erase_if(state_->waits, [type](auto& wait) { return wait.isAnsweredBy(type); });
  auto* handler = findIn(state_->handlers, type);
  if (!handler) return logOnce("unheard message " + std::to_string(type), "nobody hears " + nameOf(type));
  in.limitEntries(MAX_LIST_ENTRIES);
  (*handler)(in);
}

void Socket::setTransport(std::function<std::unique_ptr<Transport>(const std::string&, int)> makeTransport) {
  state_->makeTransport = makeTransport ? std::move(makeTransport) : tcpTransport;
}

void Socket::step() {
  if (!state_->transport) return;
  if (state_->isOpen) receiveMessages();
  else finishConnecting();
}

void Socket::finishConnecting() {
  Transport::State transportState = state_->transport->state();
  if (transportState == Transport::State::Connecting) return;
  // Taken out before the call, because the callback may itself call connect(), which stores a new
  // one.
  auto onConnect = std::exchange(state_->onConnect, {});
  state_->isOpen = transportState == Transport::State::Open;
  if (!state_->isOpen) state_->transport.reset();
  if (onConnect && state_->owner.isAlive()) onConnect(state_->isOpen);
}

void Socket::receiveMessages() {
  State& state = *state_;
  // Noted before receive(), which may end the silence: the messages that arrive right after it are
  // the ones that may be old.
  if (isSilent()) state.lastSilentAtMs = timeMs();
  state.cutter.push(state.transport->receive());
  // Must come before deliver(). Acknowledgement and answer may arrive together, and a wait that
  // has not started is not ended by an answer.
  state.updateWaits(isSilent());
  int type = 0, connectionNumber = state.connectionNumber;
  std::string body = std::move(state.bodyBuffer);
  while (state.cutter.next(type, body)) {
    deliver(type, body);
    // After a close() in the handler the transport may be null or a new one, so nothing below may
    // touch it.
    if (connectionNumber != state.connectionNumber) return;
  }
  state.bodyBuffer = std::move(body);
  if (state.cutter.isBroken()) logLine("the server sent a message of impossible length: connection closed");
  // The transport reports Closed only when everything has been read, and the loop has delivered it
  // by then, so the last messages are not lost.
  if (state.cutter.isBroken() || state.transport->state() == Transport::State::Closed) close();
}

void Socket::setTypeNames(std::function<std::string(int)> typeName) { typeNames() = std::move(typeName); }
void Socket::logBroken(int type) { logLine(nameOf(type) + " is cut off or broken: not applied"); }

void Socket::logUnreadBytes(int type, size_t count) {
  logOnce("longer message " + std::to_string(type), nameOf(type) + " has " + std::to_string(count) + " bytes more than are read");
}

// The length counts the type but not itself. A body of 10 bytes has length 14 and takes 18 bytes
// in the buffer, with the body starting at byte 8. Finished messages are skipped with at_ and
// erased together once no whole message is left, which saves moving the rest each time.
bool MessageCutter::next(int& type, std::string& body) {
  ByteReader in(std::string_view(buffer_).substr(at_));
  uint32_t length = in.uint32();
  // With fewer than 4 bytes in the buffer the length itself is incomplete and is not judged yet.
  if (!in.hasFailed() && (length < sizeof(int32_t) || length > MAX_MESSAGE_BYTES)) isBroken_ = true;
  if (isBroken_ || in.bytesLeft() < length || in.hasFailed()) {
    buffer_.erase(0, at_);
    at_ = 0;
    return false;
  }
  type = in.int32();
  body.assign(buffer_, at_ + 2 * sizeof(int32_t), length - sizeof(int32_t));
  at_ += sizeof length + length;
  return true;
}

std::string MessageCutter::wrap(int type, std::string_view body) {
  ByteWriter out;
  // The body may have at most 1 MiB less 4 bytes; beyond that, next() at the other end treats the
  // stream as broken.
  out.uint32(body.size() + sizeof(int32_t)).int32(type).raw(body);
  return out.take();
}

namespace {
struct Pipe {
  // Indexed by the side that will read the bytes, so send() writes to the other index.
  std::string waiting[2];
  bool closed = false;
};

class PipeEnd : public Transport {
 public:
  PipeEnd(std::shared_ptr<Pipe> pipe, int side) : pipe_(std::move(pipe)), side_(side) {}
  ~PipeEnd() override { PipeEnd::close(); }
  State state() override {
    bool hasEnded = pipe_->closed && pipe_->waiting[side_].empty();
    return hasEnded ? State::Closed : State::Open;
  }
  void send(std::string_view bytes) override {
    if (!pipe_->closed) pipe_->waiting[1 - side_] += bytes;
  }
  std::string receive() override { return std::exchange(pipe_->waiting[side_], {}); }
  void close() override {
    // Ends both directions, but what the other end has not read yet stays readable there, and its
    // state stays Open until then.
    pipe_->closed = true;
    pipe_->waiting[side_].clear();
  }

 private:
  std::shared_ptr<Pipe> pipe_;
  int side_;
};
}  // namespace

std::pair<std::unique_ptr<Transport>, std::unique_ptr<Transport>> pipeTransport() {
  auto pipe = std::make_shared<Pipe>();
  return {std::make_unique<PipeEnd>(pipe, 0), std::make_unique<PipeEnd>(pipe, 1)};
}
