#pragma once
// A small game server for playing and testing. It speaks the client's protocol, runs on the clock that is passed to it and reports invalid
// requests.
//
//   Sandbox sandbox;
//   serverSocket().setTransport([&](auto&, int) { return sandbox.pipe(); });  // in a test; the program listens on a port instead
//   sandbox.step(unixMs);                                                     // with every frame
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "sandbox/bots/bots.h"
#include "sandbox/fight/fight.h"
#include "sandbox/server/accounts.h"
#include "sandbox/server/listener.h"
#include "sandbox/server/web.h"
#include "sandbox/world.h"

namespace sandbox {

class Sandbox {
 public:
  explicit Sandbox(const std::string& database = ":memory:");
  ~Sandbox();
  void listen(std::unique_ptr<Listeners> listeners);
  bool isEmpty() const { return sessions_.empty(); }
  bool isAwaitingAnybody();           // whether a player was disconnected in a dungeon and may still return
  std::unique_ptr<Transport> pipe();  // returns the client's end of a connection within the process
  void step(int64_t unixMs);

  InjectedFaults injectedFaults;
  Complaints complaints;  // one line for each invalid request
  Store store;
  World world;
  Web web;

 private:
  void connect(std::unique_ptr<Transport> transport);
  void acceptConnections();
  void stepSession(Session& session);
  void answer(Session& session, int type, std::string_view body);
  void removePlayer(Session& session);
  void removeClosedSessions();
  void saveAndSend();

  Accounts accounts_;
  std::unique_ptr<Listeners> listeners_;
  std::vector<std::unique_ptr<Session>> sessions_;
  std::set<int> reportedTypes_;  // of unknown requests; each type is reported only once
  int64_t nowMs_ = 0, savedAtMs_ = 0, checkpointAtMs_ = 0;
};

}  // namespace sandbox
