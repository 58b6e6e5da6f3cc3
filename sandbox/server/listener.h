#pragma once
// Takes connections on the loopback address only: the sandbox is for this machine.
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
  bool open(int port);  // once; 0 takes any free port
  int port() const { return port_; }
  void step(const Accepted& accepted);  // hands over who has come

 private:
  int socket_ = -1, port_ = 0;
};

// A sandbox has both ports or neither.
struct Doors {
  static std::unique_ptr<Doors> open(int gamePort, int webPort);  // none: errno says why
  Listener game, web;
};

}  // namespace sandbox
