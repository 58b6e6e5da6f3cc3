#pragma once
// Accepts connections on the loopback address only, because the sandbox server is for play on this machine.
#include <functional>
#include <memory>

#include "engine/services/socket.h"

namespace sandbox {

class Listener {
 public:
  using Accepted = std::function<void(std::unique_ptr<Transport>)>;
  Listener() = default;
  Listener(const Listener&) = delete;
  ~Listener();
  bool open(int port);  // call only once; port 0 takes any free port
  int port() const { return port_; }
  void step(const Accepted& onAccepted);  // calls it for each new connection

 private:
  int socket_ = -1, port_ = 0;
};

// The two ports of a sandbox server. open() opens both or neither.
struct Listeners {
  static std::unique_ptr<Listeners> open(int gamePort, int webPort);  // nullptr on failure; errno says why
  Listener game, web;
};

}  // namespace sandbox
