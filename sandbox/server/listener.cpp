/*
 * Listens on loopback TCP ports and wraps each accepted connection in a Transport, which step()
 * hands over to a callback. No call waits for a client: a transport keeps what the socket does not
 * take at once and tries again on each later send() or receive(). When a connection fails or the
 * client ends it, the transport closes its socket, and a socket number of -1 stands for that state
 * from then on.
 */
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

constexpr size_t MAX_BYTES_PER_STEP = 64 << 10;  // the rest waits in the socket, which slows the sender down
constexpr size_t MAX_UNSENT_BYTES = 4 << 20;     // a client with more has stopped reading, and is disconnected

class TcpTransport : public Transport {
 public:
  explicit TcpTransport(int socket) : socket_(socket) {
    // On Linux an accepted socket does not inherit the non-blocking mode of its listener. Without
    // this, recv() would hold up the caller until the client sends something.
    fcntl(socket, F_SETFL, O_NONBLOCK);
    int on = 1;
    setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    resendSoon(socket);
  }
  ~TcpTransport() override { close(); }
  State state() override { return socket_ >= 0 ? State::Open : State::Closed; }
  void send(std::string_view bytes) override {
    unsent_ += bytes;
    flush();
  }
  std::string receive() override {
    flush();
    std::string result;
    char buffer[16384];
    // The size is checked before each read, so the result can go past the limit by almost one
    // buffer: at most 65535 + 16384 = 81919 bytes.
    while (socket_ >= 0 && result.size() < MAX_BYTES_PER_STEP) {
      auto length = ::recv(socket_, buffer, sizeof buffer, 0);
      // A length of 0 means that the client has ended its side. The socket is then closed, but
      // what was read before is still returned.
      if (length > 0) result.append(buffer, static_cast<size_t>(length));
      else if (length < 0 && (errno == EAGAIN || errno == EINTR)) break;
      else closeSocket();
    }
    return result;
  }
  // Reads what has arrived before closing: with unread bytes, the system would reset the connection and lose what was sent last.
  void close() override {
    if (socket_ < 0) return;
    receive();
    // receive() may have closed the socket itself, after an error or the client's end.
    if (socket_ < 0) return;
    ::shutdown(socket_, SHUT_WR);
    closeSocket();
  }

 private:
  void flush() {
    while (socket_ >= 0 && !unsent_.empty()) {
      // Without MSG_NOSIGNAL, sending to a client that has gone would raise SIGPIPE and end the
      // whole program.
      auto length = ::send(socket_, unsent_.data(), unsent_.size(), MSG_NOSIGNAL);
      if (length > 0) unsent_.erase(0, static_cast<size_t>(length));
      else if ((errno == EAGAIN || errno == EINTR) && unsent_.size() < MAX_UNSENT_BYTES) break;
      else closeSocket();
    }
  }
  void closeSocket() {
    ::close(socket_);
    socket_ = -1;
  }
  int socket_;
  std::string unsent_;
};

}  // namespace

bool Listener::open(int port) {
  socket_ = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  int on = 1;
  // Lets a restarted server take its port again while old connections still linger in the system.
  setsockopt(socket_, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  address.sin_port = htons(static_cast<uint16_t>(port));
  socklen_t length = sizeof address;
  constexpr int MAX_WAITING_CONNECTIONS = 64;
  auto* anyAddress = reinterpret_cast<sockaddr*>(&address);
  if (bind(socket_, anyAddress, length) != 0 || listen(socket_, MAX_WAITING_CONNECTIONS) != 0) return false;
  // For port 0 the system has picked the port in bind(), so the real number has to be asked for.
  if (getsockname(socket_, anyAddress, &length) != 0) return false;
  port_ = ntohs(address.sin_port);
  return port_ != 0;
}

Listener::~Listener() {
  if (socket_ >= 0) ::close(socket_);
}

void Listener::step(const Accepted& onAccepted) {
  while (true) {
    // The listening socket is non-blocking, so this fails as soon as no connection is waiting, and
    // that ends the loop.
    int connection = ::accept4(socket_, nullptr, nullptr, SOCK_CLOEXEC);
    if (connection < 0) return;
    onAccepted(std::make_unique<TcpTransport>(connection));
  }
}

std::unique_ptr<Listeners> Listeners::open(int gamePort, int webPort) {
  auto listeners = std::make_unique<Listeners>();
  // Returning here destroys both listeners, which closes the game port if only the web port
  // failed.
  if (!listeners->game.open(gamePort) || !listeners->web.open(webPort)) return nullptr;
  return listeners;
}

}  // namespace sandbox
