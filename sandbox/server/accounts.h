#pragma once
// Handles logins, the list of an account's heroes, and the creation of heroes.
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
  Accounts(Store& store, const Trouble& trouble, World& world, std::vector<std::unique_ptr<Session>>& sessions);
  void step(int64_t now) { now_ = now; }
  Requests<Session> requests;

 private:
  void login(Session& session, const AccountLoginRequest& request);
  void create(Session& session, const AccountCreateRequest& request);
  void select(Session& session, int64_t heroId);
  void showHeroes(Session& session);

  Store& store_;
  const Trouble& trouble_;
  World& world_;
  std::vector<std::unique_ptr<Session>>& sessions_;
  int64_t now_ = 0;
};

}  // namespace sandbox
