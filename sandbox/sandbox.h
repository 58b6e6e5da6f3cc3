#pragma once
// A small game world of our own, to play and to test against. It speaks the client's protocol, runs on the clock that is given
// to it and notices clients that send nonsense.
//
//   Sandbox sandbox;
//   serverSocket().transport([&](auto&, int) { return sandbox.pipe(); });   // in a test; a program listens instead
//   sandbox.step(unixMs);                                                   // with every frame
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "sandbox/fight/fight.h"
#include "sandbox/folk/folk.h"
#include "sandbox/server/accounts.h"
#include "sandbox/server/listener.h"
#include "sandbox/server/web.h"
#include "sandbox/world.h"

namespace sandbox {

class Sandbox {
 public:
  explicit Sandbox(const std::string& database = ":memory:");
  ~Sandbox();
  void listen(std::unique_ptr<Doors> doors);
  bool empty() const { return sessions_.empty(); }
  bool awaitsAnybody();               // who was cut off in a copy
  std::unique_ptr<Transport> pipe();  // the client's end of a connection within the process
  void step(int64_t unixMs);

  Trouble trouble;
  Complaints complaints;  // one line for each thing that a client should not have done
  Store store;
  World world;
  Web web;

 private:
  void connect(std::unique_ptr<Transport> line);
  void answer(Session& session, int type, std::string_view body);
  void leave(Session& session);
  void saveAndSend();

  Accounts accounts_;
  std::unique_ptr<Doors> doors_;
  std::vector<std::unique_ptr<Session>> sessions_;
  std::set<int> unknown_;  // requests complained about: once is enough
  int64_t now_ = 0, savedAt_ = 0, settledAt_ = 0;
};

}  // namespace sandbox
