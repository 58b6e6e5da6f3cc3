#pragma once
// The HTTP server. It has what a client needs before it connects to the game (update addresses, account login and gateway), and the pages
// of single features.
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/json.h"
#include "engine/services/socket.h"
#include "sandbox/server/injected_faults.h"
#include "sandbox/server/store.h"
#include "sandbox/world.h"

namespace sandbox {

class Web {
 public:
  struct Answer {
    int status = 200;
    std::string body;
  };

  Web(World& world, const InjectedFaults& faults) : world_(world), store_(world.store), faults_(faults) {}
  void accept(std::unique_ptr<Transport> transport);
  void step(int64_t nowMs);
  Answer answer(std::string_view pathAndQuery, std::string_view postedForm = {});

  int port = 0, gamePort = 0;                               // ports of this server and of the game, which the answers contain
  std::map<std::string, std::string, std::less<>> packets;  // update packets for clients: a name such as "c539", and the zip file

 private:
  static Query readQuery(std::string_view text);
  struct Connection {
    std::unique_ptr<Transport> transport;
    std::string request;
    int64_t openedAtMs;
  };
  bool handle(Connection& connection);  // true if the connection is over
  std::string login(const Query& query);
  Json serverEntry(int id, std::string_view title) const;
  std::string gateway() const;
  std::string urlOf(std::string_view path) const;
  std::string packetList() const;

  World& world_;
  Store& store_;
  const InjectedFaults& faults_;
  std::vector<Connection> connections_;
  int64_t nowMs_ = 0;
  bool hasCheckedPassword_ = false;  // in this step
};

}  // namespace sandbox
