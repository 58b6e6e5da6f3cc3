#include "engine/services/socket.h"

#include <algorithm>
#include <optional>
#include <unordered_map>

#include "engine/app/app.h"

namespace {
constexpr size_t LONGEST_MESSAGE = 1 << 20;
// For all lists of a message together. Each entry may cost a search or a new view, and the message is handled within one frame.
constexpr int64_t MOST_ENTRIES = 4096;

std::function<std::string(int)>& typeNames() {
  static std::function<std::string(int)> names;
  return names;
}
std::string nameOf(int type) {
  std::string name = typeNames() ? typeNames()(type) : "";
  return "message " + (name.empty() ? std::to_string(type) : name);
}
}  // namespace

struct Socket::Inside {
  struct Wait {
    std::string message;
    std::vector<int> answers;
    size_t sentWith;  // value of Inside::sent after this message
    int64_t patience;
    int64_t until = 0;  // time in ms when the wait ends; 0 = the message has not reached the server yet
    bool over() const { return until && timeMs() >= until; }
    bool isAnsweredBy(int type) const { return until && std::ranges::count(answers, type) > 0; }
  };
  using Handler = std::function<void(ByteReader&)>;
  std::unordered_map<int, std::shared_ptr<const Handler>> handlers;
  std::function<std::unique_ptr<Transport>(const std::string&, int)> maker = tcpTransport;
  std::unique_ptr<Transport> transport;
  std::vector<Wait> waits;
  size_t sent = 0;  // bytes sent since the connection began
  std::string last;
  std::optional<int64_t> silentUntil;
  MessageCutter cutter;
  std::string spareBody;  // buffer of step(), kept so that its memory is not allocated in every frame
  bool open = false;      // connected, and `done` has been called
  int attempt = 0;        // changes when the connection is closed, which a message handler may do
  LifeLine owner;
  std::function<void(bool)> done;

  void send(std::string message) {
    sent += message.size();
    transport->send(message);
    last = std::move(message);
  }
  void lookAtWaits(bool silent) {  // while the server is silent, all waits start again, because the answers may be lost
    if (waits.empty() || !transport) return;
    size_t arrived = sent - transport->onItsWay();
    for (auto& wait : waits)
      if ((silent || !wait.until) && arrived >= wait.sentWith) wait.until = timeMs() + wait.patience;
    std::erase_if(waits, [](auto& wait) { return wait.over(); });
  }
};

Socket& serverSocket() {
  static Socket socket;
  return socket;
}

Socket::Socket() : inside_(std::make_unique<Inside>()) {}
Socket::~Socket() = default;

void Socket::connect(std::string host, int port, Owner& owner, std::function<void(bool)> done) {
  close();
  inside_->owner = owner.lifeLine();
  inside_->done = std::move(done);
  inside_->transport = inside_->maker(host, port);
}

void Socket::close() {
  ++inside_->attempt;
  inside_->transport.reset();
  inside_->cutter = {};
  inside_->waits.clear();
  inside_->sent = 0;
  inside_->last.clear();
  inside_->silentUntil.reset();
  inside_->open = false;
  inside_->done = {};
}

bool Socket::connected() const { return inside_->open; }
int64_t Socket::silence() const { return inside_->open ? inside_->transport->silence() : 0; }
bool Socket::wasSilent() const { return inside_->silentUntil && timeMs() - *inside_->silentUntil < 30'000; }

void Socket::onBytes(int type, std::function<void(ByteReader&)> handler) {
  if (handler) inside_->handlers[type] = std::make_shared<const Inside::Handler>(std::move(handler));
  else inside_->handlers.erase(type);
}

bool Socket::hears(int type) const { return inside_->handlers.contains(type); }

void Socket::sendBytes(int type, std::string_view body) {
  if (!connected()) return;
  std::string message = MessageCutter::wrap(type, body);
  bool again = silent() && message == inside_->last && inside_->transport->onItsWay() > 0;
  if (!again) inside_->send(std::move(message));
}

bool Socket::sendOnce(const std::string& message, std::vector<int> answers, int64_t patience) {
  auto& waits = inside_->waits;
  inside_->lookAtWaits(silent());
  if (!connected() || std::ranges::count(waits, message, &Inside::Wait::message) > 0) return false;
  inside_->send(message);
  waits.push_back({message, std::move(answers), inside_->sent, patience});
  inside_->lookAtWaits(silent());
  return true;
}

bool Socket::awaits(int answer) const {
  return std::ranges::any_of(inside_->waits, [=](auto& wait) { return !wait.over() && std::ranges::count(wait.answers, answer) > 0; });
}

void Socket::answered() {
  std::erase_if(inside_->waits, [](auto& wait) { return wait.until != 0; });
}

void Socket::deliver(int type, std::string_view body) { deliver(type, ByteReader(body)); }

void Socket::deliver(int type, ByteReader in) {
  std::erase_if(inside_->waits, [type](auto& wait) { return wait.isAnsweredBy(type); });
  auto found = inside_->handlers.find(type);
  if (found == inside_->handlers.end()) return logOnce("unheard message " + std::to_string(type), "nobody hears " + nameOf(type));
  auto handler = found->second;  // a copy, because the handler may replace itself
  in.mostEntries(MOST_ENTRIES);
  (*handler)(in);
}

void Socket::transport(std::function<std::unique_ptr<Transport>(const std::string&, int)> maker) {
  inside_->maker = maker ? std::move(maker) : tcpTransport;
}

void Socket::step() {
  Inside& in = *inside_;
  if (!in.transport) return;
  if (!in.open) {
    Transport::State state = in.transport->state();
    if (state == Transport::State::Connecting) return;
    auto done = std::exchange(in.done, {});
    in.open = state == Transport::State::Open;
    if (!in.open) in.transport.reset();
    if (done && in.owner.alive()) done(in.open);
    return;
  }
  if (silent()) in.silentUntil = timeMs();
  in.cutter.push(in.transport->receive());
  in.lookAtWaits(silent());
  int type = 0, attempt = in.attempt;
  std::string body = std::move(in.spareBody);
  while (in.cutter.next(type, body)) {
    deliver(type, body);
    if (attempt != in.attempt) return;
  }
  in.spareBody = std::move(body);
  if (in.cutter.broken()) logLine("the server sent a message of impossible length: connection closed");
  if (in.cutter.broken() || in.transport->state() == Transport::State::Closed) close();
}

void Socket::names(std::function<std::string(int)> names) { typeNames() = std::move(names); }
void Socket::broken(int type) { logLine(nameOf(type) + " is cut off or broken: not applied"); }

void Socket::longer(int type, size_t left) {
  logOnce("longer message " + std::to_string(type), nameOf(type) + " has " + std::to_string(left) + " bytes more than are read");
}

bool MessageCutter::next(int& type, std::string& body) {
  ByteReader in(std::string_view(buffer_).substr(at_));
  uint32_t length = in.uint32();
  if (!in.failed() && (length < sizeof(int32_t) || length > LONGEST_MESSAGE)) broken_ = true;
  if (broken_ || in.left() < length || in.failed()) {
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
  out.uint32(body.size() + sizeof(int32_t)).int32(type).raw(body);
  return out.take();
}

namespace {
struct Pipe {
  std::string waiting[2];
  bool closed = false;
};

class PipeEnd : public Transport {
 public:
  PipeEnd(std::shared_ptr<Pipe> pipe, int side) : pipe_(std::move(pipe)), side_(side) {}
  ~PipeEnd() override { PipeEnd::close(); }
  State state() override { return pipe_->closed && pipe_->waiting[side_].empty() ? State::Closed : State::Open; }
  void send(std::string_view bytes) override {
    if (!pipe_->closed) pipe_->waiting[1 - side_] += bytes;
  }
  std::string receive() override { return std::exchange(pipe_->waiting[side_], {}); }
  void close() override {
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
