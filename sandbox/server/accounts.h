#pragma once
// Handles logins, the list of an account's heroes, and the creation of heroes.
#include <map>
#include <memory>
#include <vector>

#include "protocol/account.h"
#include "sandbox/requests.h"
#include "sandbox/server/session.h"
#include "sandbox/server/store.h"

namespace sandbox {

class World;

class Accounts {
 public:
  Accounts(Store& store, const InjectedFaults& faults, World& world, std::vector<std::unique_ptr<Session>>& sessions);
  void step(int64_t nowMs) { nowMs_ = nowMs; }
  Requests<Session> requests;

 private:
  void login(Session& session, const AccountLoginRequest& request);
  bool hasProof(const AccountLoginRequest& request);
  void endOtherSessions(const Session& session, const std::string& account);
  void create(Session& session, const AccountCreateRequest& request);
  void select(Session& session, int64_t heroId);
  void sendHeroes(Session& session);

  std::map<std::string, std::pair<int, int64_t>> lastEntries_;  // by account: time of the signature, and id of the hero
  Store& store_;
  const InjectedFaults& faults_;
  World& world_;
  std::vector<std::unique_ptr<Session>>& sessions_;
  int64_t nowMs_ = 0;
};

}  // namespace sandbox
