#include <fcntl.h>
#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/ioctl.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <chrono>
#include <cstring>
#include <thread>
#include <utility>
#include <vector>

#include "engine/services/socket.h"

namespace {
constexpr std::chrono::milliseconds NEXT_ADDRESS_DELAY{250};  // after this time, the next address of a host is tried as well
constexpr std::chrono::seconds LAST_ADDRESS_TIMEOUT{10};      // time that the last address has to answer
constexpr size_t MAX_BYTES_PER_STEP = 4 << 20;
constexpr size_t MAX_UNSENT_BYTES = 4 << 20;  // if more is unsent, the connection counts as lost

// A server may be quiet, but its machine must answer the probes that the system sends over a quiet connection. On Linux, the connection
// counts as lost after MAX_SILENCE_MS without any answer, elsewhere after MAX_UNANSWERED_PROBES unanswered probes. The limit is long,
// because after an interruption, as in a tunnel, the system may wait as long as the interruption lasted before it sends again.
constexpr int PROBE_INTERVAL_SECONDS = 4;
#ifdef __linux__
constexpr int64_t MAX_SILENCE_MS = 30'000;  // allows for interruptions of 14 s, or of 25 s if both ends use resendSoon()
constexpr int MAX_UNANSWERED_PROBES = 2 * MAX_SILENCE_MS / 1000 / PROBE_INTERVAL_SECONDS;
int64_t msSinceReceived(int socket) {
  tcp_info line{};
  socklen_t size = sizeof line;
  return getsockopt(socket, IPPROTO_TCP, TCP_INFO, &line, &size) == 0 ? std::min(line.tcpi_last_ack_recv, line.tcpi_last_data_recv) : 0;
}
#else
constexpr int64_t MAX_SILENCE_MS = 0;
constexpr int MAX_UNANSWERED_PROBES = 3;
int64_t msSinceReceived(int) { return 0; }
#endif

void detectLostConnection(int socket) {
  constexpr int YES = 1;
  auto set = [socket](int level, int option, int value) { setsockopt(socket, level, option, &value, sizeof value); };
  set(SOL_SOCKET, SO_KEEPALIVE, YES);
  set(IPPROTO_TCP, TCP_KEEPINTVL, PROBE_INTERVAL_SECONDS);
  set(IPPROTO_TCP, TCP_KEEPCNT, MAX_UNANSWERED_PROBES);
#ifdef __linux__
  set(IPPROTO_TCP, TCP_KEEPIDLE, PROBE_INTERVAL_SECONDS);
#endif
  resendSoon(socket);
}

struct Address {
  sockaddr_storage socketAddress{};
  socklen_t length = 0;
};

// Looks up the addresses of a host. Shared with a thread for which nobody waits, because a name server may take half a minute.
struct Lookup {
  std::vector<Address> addresses;
  std::atomic<bool> done = false;

  void run(const std::string& host, int port, int flags) {
    addrinfo hints{}, *list = nullptr;
    hints.ai_socktype = SOCK_STREAM;
    hints.ai_flags = flags | AI_NUMERICSERV;
    if (getaddrinfo(host.c_str(), std::to_string(port).c_str(), &hints, &list) != 0) return;
    for (addrinfo* entry = list; entry; entry = entry->ai_next) {
      Address& address = addresses.emplace_back();
      address.length = entry->ai_addrlen;
      std::memcpy(&address.socketAddress, entry->ai_addr, entry->ai_addrlen);
    }
    freeaddrinfo(list);
  }
};

class Tcp : public Transport {
 public:
  Tcp(const std::string& host, int port) : lookup_(std::make_shared<Lookup>()) {
    lookup_->run(host, port, AI_NUMERICHOST);
    lookup_->done = !lookup_->addresses.empty();
    if (lookup_->done) return;
    std::thread([lookup = lookup_, host, port] {
      lookup->run(host, port, 0);
      lookup->done = true;
    }).detach();
  }
  ~Tcp() override { closeSockets(); }

  State state() override {
    if (state_ == State::Connecting && lookup_->done) tryAddresses();
    return state_;
  }

  void send(std::string_view bytes) override {
    if (state_ != State::Open) return;
    unsent_ += bytes;
    sendUnsent();
  }

  std::string receive() override {
    std::string arrived;
    if (state_ != State::Open) return arrived;
    sendUnsent();
    while (arrived.size() < MAX_BYTES_PER_STEP) {
      ssize_t count = recv(socket_, buffer_, sizeof buffer_, 0);
      if (count > 0) {
        arrived.append(buffer_, static_cast<size_t>(count));
        continue;
      }
      if (count < 0 && errno == EINTR) continue;
      if (count == 0 || (errno != EAGAIN && errno != EWOULDBLOCK)) close();
      else updateSilence();
      break;
    }
    return arrived;
  }

  void close() override {
    closeSockets();
    state_ = State::Closed;
  }

  size_t unacknowledgedBytes() override {
    int systemBytes = 0;
    if (socket_ < 0 || ioctl(socket_, TIOCOUTQ, &systemBytes) != 0) systemBytes = 0;
    return unsent_.size() + static_cast<size_t>(systemBytes);
  }
  int64_t silenceMs() override { return silenceMs_; }

 private:
  // Tries the addresses of the host. The one that answers first is used.
  void tryAddresses() {
    auto now = std::chrono::steady_clock::now();
    bool hasNextAddress = nextAddress_ < lookup_->addresses.size();
    if (hasNextAddress && (pendingSockets_.empty() || now - lastAttemptAt_ > NEXT_ADDRESS_DELAY)) {
      lastAttemptAt_ = now;
      startConnecting(lookup_->addresses[nextAddress_]);
      ++nextAddress_;
    }
    for (int& descriptor : pendingSockets_) {
      pollfd asked{descriptor, POLLOUT, 0};
      if (poll(&asked, 1, 0) <= 0) continue;
      int error = 0;
      socklen_t size = sizeof error;
      if (getsockopt(descriptor, SOL_SOCKET, SO_ERROR, &error, &size) == 0 && error == 0) {
        socket_ = std::exchange(descriptor, -1);
        state_ = State::Open;
        return closePendingSockets();
      }
      ::close(descriptor);
      descriptor = -1;
    }
    std::erase(pendingSockets_, -1);
    if (!hasNextAddress && (pendingSockets_.empty() || now - lastAttemptAt_ > LAST_ADDRESS_TIMEOUT)) close();
  }

  void startConnecting(const Address& address) {
    int descriptor = socket(address.socketAddress.ss_family, SOCK_STREAM, 0);
    if (descriptor < 0) return;
    fcntl(descriptor, F_SETFD, FD_CLOEXEC);
    fcntl(descriptor, F_SETFL, O_NONBLOCK);
    int yes = 1;
    setsockopt(descriptor, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
    detectLostConnection(descriptor);
    if (connect(descriptor, reinterpret_cast<const sockaddr*>(&address.socketAddress), address.length) == 0 || errno == EINPROGRESS)
      pendingSockets_.push_back(descriptor);
    else ::close(descriptor);
  }

  void closePendingSockets() {
    for (int descriptor : pendingSockets_)
      if (descriptor >= 0) ::close(descriptor);
    pendingSockets_.clear();
  }

  void sendUnsent() {
    while (!unsent_.empty()) {
      ssize_t count = ::send(socket_, unsent_.data(), unsent_.size(), MSG_NOSIGNAL);
      if (count < 0 && errno == EINTR) continue;
      if (count < 0 && (errno == EAGAIN || errno == EWOULDBLOCK) && unsent_.size() < MAX_UNSENT_BYTES) return;
      if (count < 0) {  // receive() closes the connection when it has read the last data
        unsent_.clear();
        shutdown(socket_, SHUT_RDWR);
        return;
      }
      unsent_.erase(0, static_cast<size_t>(count));
    }
  }

  void updateSilence() {
    auto now = std::chrono::steady_clock::now();
    if (unacknowledgedBytes() == 0) allAcknowledgedAt_ = now;
    auto unacknowledgedMs = std::chrono::duration_cast<std::chrono::milliseconds>(now - allAcknowledgedAt_).count();
    int64_t receivedNothingMs = msSinceReceived(socket_);
    silenceMs_ = std::max(std::min<int64_t>(receivedNothingMs, unacknowledgedMs), receivedNothingMs - PROBE_INTERVAL_SECONDS * 1000);
    if (receivedNothingMs > MAX_SILENCE_MS) closeAndDiscard();
  }

  // Closes the connection and discards all unsent data, which must not arrive after the player has connected again.
  void closeAndDiscard() {
    linger atOnce{1, 0};
    setsockopt(socket_, SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
    close();
  }

  void closeSockets() {
    closePendingSockets();
    if (socket_ >= 0) ::close(socket_);
    socket_ = -1;
  }

  std::shared_ptr<Lookup> lookup_;
  size_t nextAddress_ = 0;  // index of the next address to try
  std::chrono::steady_clock::time_point lastAttemptAt_;
  std::vector<int> pendingSockets_;  // sockets that are still connecting
  int socket_ = -1;
  State state_ = State::Connecting;
  std::string unsent_;
  std::chrono::steady_clock::time_point allAcknowledgedAt_;  // the last time at which all sent data was acknowledged
  int64_t silenceMs_ = 0;
  char buffer_[65536];
};
}  // namespace

void resendSoon([[maybe_unused]] int socket) {
#ifdef __linux__
  constexpr int RTO_MAX_MS = 44, SOON = 2000;  // a socket option that Linux has since 6.15, and its value in ms
  setsockopt(socket, IPPROTO_TCP, RTO_MAX_MS, &SOON, sizeof SOON);
#endif
}

std::unique_ptr<Transport> tcpTransport(const std::string& host, int port) { return std::make_unique<Tcp>(host, port); }
