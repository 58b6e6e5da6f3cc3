#pragma once
// Takes connections on the loopback address only: the sandbox is for this machine.
#include <functional>
#include <memory>

#include "engine/services/socket.h"

namespace sandbox {

class Listener {
 public:
  using Accepted = std::function<void(std::unique_ptr<Transport>)>;
  Listener(int port, Accepted accepted);  // 0 takes any free port
  ~Listener();
  int port() const { return port_; }  // 0: it could not listen
  void step();                        // hands over who has come

 private:
  int socket_ = -1, port_ = 0;
  Accepted accepted_;
};

}  // namespace sandbox
