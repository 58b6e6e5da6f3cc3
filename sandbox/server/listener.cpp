#include "sandbox/server/listener.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>

namespace sandbox {

namespace {

constexpr size_t MOST_A_STEP = 64 << 10;  // bytes; the rest waits in the socket, which slows the sender down
constexpr size_t MOST_UNSENT = 4 << 20;   // bytes; a client with more has stopped reading, and is disconnected

class TcpEnd : public Transport {
 public:
  explicit TcpEnd(int socket) : socket_(socket) {
    fcntl(socket, F_SETFL, O_NONBLOCK);
    int on = 1;
    setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    resendSoon(socket);
  }
  ~TcpEnd() override { close(); }
  State state() override { return socket_ >= 0 ? State::Open : State::Closed; }
  void send(std::string_view bytes) override {
    waiting_ += bytes;
    flush();
  }
  std::string receive() override {
    flush();
    std::string result;
    char part[16384];
    while (socket_ >= 0 && result.size() < MOST_A_STEP) {
      auto length = ::recv(socket_, part, sizeof part, 0);
      if (length > 0) result.append(part, static_cast<size_t>(length));
      else if (length < 0 && (errno == EAGAIN || errno == EINTR)) break;
      else end();
    }
    return result;
  }
  // Reads what has arrived before closing: with unread bytes, the system would reset the connection and lose what was sent last.
  void close() override {
    if (socket_ < 0) return;
    receive();
    if (socket_ < 0) return;
    ::shutdown(socket_, SHUT_WR);
    end();
  }

 private:
  void flush() {
    while (socket_ >= 0 && !waiting_.empty()) {
      auto length = ::send(socket_, waiting_.data(), waiting_.size(), MSG_NOSIGNAL);
      if (length > 0) waiting_.erase(0, static_cast<size_t>(length));
      else if ((errno == EAGAIN || errno == EINTR) && waiting_.size() < MOST_UNSENT) break;
      else end();
    }
  }
  void end() {
    ::close(socket_);
    socket_ = -1;
  }
  int socket_;
  std::string waiting_;
};

}  // namespace

bool Listener::open(int port) {
  socket_ = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  int on = 1;
  setsockopt(socket_, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  address.sin_port = htons(static_cast<uint16_t>(port));
  socklen_t length = sizeof address;
  if (bind(socket_, reinterpret_cast<sockaddr*>(&address), length) == 0 && listen(socket_, 64) == 0 &&
      getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &length) == 0)
    port_ = ntohs(address.sin_port);
  return port_ != 0;
}

Listener::~Listener() {
  if (socket_ >= 0) ::close(socket_);
}

void Listener::step(const Accepted& accepted) {
  for (int one; (one = ::accept4(socket_, nullptr, nullptr, SOCK_CLOEXEC)) >= 0;) accepted(std::make_unique<TcpEnd>(one));
}

std::unique_ptr<Doors> Doors::open(int gamePort, int webPort) {
  auto doors = std::make_unique<Doors>();
  return doors->game.open(gamePort) && doors->web.open(webPort) ? std::move(doors) : nullptr;
}

}  // namespace sandbox
