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
constexpr std::chrono::milliseconds HEAD_START{250};  // after this time, the next address of a host is tried as well
constexpr std::chrono::seconds ATTEMPT{10};           // time that the last address has to answer
constexpr size_t MOST_A_STEP = 4 << 20;
constexpr size_t MOST_UNSENT = 4 << 20;  // if more is unsent, the connection counts as lost

// A server may be quiet, but its machine must answer the probes that the system sends over a quiet connection. On Linux, the connection
// counts as lost after LONGEST_SILENCE without any answer, elsewhere after PROBES unanswered probes. The limit is long, because after an
// interruption, as in a tunnel, the system may wait as long as the interruption lasted before it sends again.
constexpr int PROBE_EVERY = 4;  // s
#ifdef __linux__
constexpr int64_t LONGEST_SILENCE = 30'000;  // ms; allows for interruptions of 14 s, or of 25 s if both ends use resendSoon()
constexpr int PROBES = 2 * LONGEST_SILENCE / 1000 / PROBE_EVERY;
int64_t unheard(int socket) {  // ms since something was received
  tcp_info line{};
  socklen_t size = sizeof line;
  return getsockopt(socket, IPPROTO_TCP, TCP_INFO, &line, &size) == 0 ? std::min(line.tcpi_last_ack_recv, line.tcpi_last_data_recv) : 0;
}
#else
constexpr int64_t LONGEST_SILENCE = 0;
constexpr int PROBES = 3;
int64_t unheard(int) { return 0; }
#endif

void watchLine(int socket) {
  constexpr int YES = 1;
  auto set = [socket](int level, int option, int value) { setsockopt(socket, level, option, &value, sizeof value); };
  set(SOL_SOCKET, SO_KEEPALIVE, YES);
  set(IPPROTO_TCP, TCP_KEEPINTVL, PROBE_EVERY);
  set(IPPROTO_TCP, TCP_KEEPCNT, PROBES);
#ifdef __linux__
  set(IPPROTO_TCP, TCP_KEEPIDLE, PROBE_EVERY);
#endif
  resendSoon(socket);
}

struct Address {
  sockaddr_storage place{};
  socklen_t length = 0;
};

// Looks up the addresses of a host. Shared with a thread for which nobody waits, because a name server may take half a minute.
struct Lookup {
  std::vector<Address> found;
  std::atomic<bool> done = false;

  void run(const std::string& host, int port, int flags) {
    addrinfo wanted{}, *list = nullptr;
    wanted.ai_socktype = SOCK_STREAM;
    wanted.ai_flags = flags | AI_NUMERICSERV;
    if (getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &list) != 0) return;
    for (addrinfo* one = list; one; one = one->ai_next) {
      Address& address = found.emplace_back();
      address.length = one->ai_addrlen;
      std::memcpy(&address.place, one->ai_addr, one->ai_addrlen);
    }
    freeaddrinfo(list);
  }
};

class Tcp : public Transport {
 public:
  Tcp(const std::string& host, int port) : lookup_(std::make_shared<Lookup>()) {
    lookup_->run(host, port, AI_NUMERICHOST);
    lookup_->done = !lookup_->found.empty();
    if (lookup_->done) return;
    std::thread([lookup = lookup_, host, port] {
      lookup->run(host, port, 0);
      lookup->done = true;
    }).detach();
  }
  ~Tcp() override { drop(); }

  State state() override {
    if (state_ == State::Connecting && lookup_->done) race();
    return state_;
  }

  void send(std::string_view bytes) override {
    if (state_ != State::Open) return;
    unsent_ += bytes;
    push();
  }

  std::string receive() override {
    std::string arrived;
    if (state_ != State::Open) return arrived;
    push();
    while (arrived.size() < MOST_A_STEP) {
      ssize_t count = recv(socket_, buffer_, sizeof buffer_, 0);
      if (count > 0) {
        arrived.append(buffer_, static_cast<size_t>(count));
        continue;
      }
      if (count < 0 && errno == EINTR) continue;
      if (count == 0 || (errno != EAGAIN && errno != EWOULDBLOCK)) close();
      else watch();
      break;
    }
    return arrived;
  }

  void close() override {
    drop();
    state_ = State::Closed;
  }

  size_t onItsWay() override {
    int inMachine = 0;
    if (socket_ < 0 || ioctl(socket_, TIOCOUTQ, &inMachine) != 0) inMachine = 0;
    return unsent_.size() + static_cast<size_t>(inMachine);
  }
  int64_t silence() override { return silence_; }

 private:
  // Tries the addresses of the host. The one that answers first is used.
  void race() {
    auto now = std::chrono::steady_clock::now();
    bool more = next_ < lookup_->found.size();
    if (more && (racing_.empty() || now - since_ > HEAD_START)) {
      since_ = now;
      enter(lookup_->found[next_++]);
    }
    for (int& one : racing_) {
      pollfd asked{one, POLLOUT, 0};
      if (poll(&asked, 1, 0) <= 0) continue;
      int error = 0;
      socklen_t size = sizeof error;
      if (getsockopt(one, SOL_SOCKET, SO_ERROR, &error, &size) == 0 && error == 0) {
        socket_ = std::exchange(one, -1);
        state_ = State::Open;
        return endRace();
      }
      ::close(std::exchange(one, -1));
    }
    std::erase(racing_, -1);
    if (!more && (racing_.empty() || now - since_ > ATTEMPT)) close();
  }

  void enter(const Address& address) {
    int one = socket(address.place.ss_family, SOCK_STREAM, 0);
    if (one < 0) return;
    fcntl(one, F_SETFD, FD_CLOEXEC);
    fcntl(one, F_SETFL, O_NONBLOCK);
    int yes = 1;
    setsockopt(one, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
    watchLine(one);
    if (connect(one, reinterpret_cast<const sockaddr*>(&address.place), address.length) == 0 || errno == EINPROGRESS)
      racing_.push_back(one);
    else ::close(one);
  }

  void endRace() {
    for (int one : racing_)
      if (one >= 0) ::close(one);
    racing_.clear();
  }

  void push() {
    while (!unsent_.empty()) {
      ssize_t count = ::send(socket_, unsent_.data(), unsent_.size(), MSG_NOSIGNAL);
      if (count < 0 && errno == EINTR) continue;
      if (count < 0 && (errno == EAGAIN || errno == EWOULDBLOCK) && unsent_.size() < MOST_UNSENT) return;
      if (count < 0) {  // receive() closes the connection when it has read the last data
        unsent_.clear();
        shutdown(socket_, SHUT_RDWR);
        return;
      }
      unsent_.erase(0, static_cast<size_t>(count));
    }
  }

  void watch() {
    auto now = std::chrono::steady_clock::now();
    if (onItsWay() == 0) arrivedAt_ = now;
    auto owed = std::chrono::duration_cast<std::chrono::milliseconds>(now - arrivedAt_).count();
    int64_t quiet = unheard(socket_);
    silence_ = std::max(std::min<int64_t>(quiet, owed), quiet - PROBE_EVERY * 1000);
    if (quiet > LONGEST_SILENCE) forget();
  }

  // Closes the connection and discards all unsent data, which must not arrive after the player has connected again.
  void forget() {
    linger atOnce{1, 0};
    setsockopt(socket_, SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
    close();
  }

  void drop() {
    endRace();
    if (socket_ >= 0) ::close(socket_);
    socket_ = -1;
  }

  std::shared_ptr<Lookup> lookup_;
  size_t next_ = 0;  // index of the next address to try
  std::chrono::steady_clock::time_point since_;
  std::vector<int> racing_;  // sockets that are still connecting
  int socket_ = -1;
  State state_ = State::Connecting;
  std::string unsent_;
  std::chrono::steady_clock::time_point arrivedAt_;  // the last time at which all sent data was acknowledged
  int64_t silence_ = 0;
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
