#pragma once
// Accounts, heroes and all that they own, kept so that a hero is still there tomorrow.
#include <optional>

#include "sandbox/database.h"
#include "sandbox/hero.h"

namespace sandbox {

class Store {
 public:
  explicit Store(const std::string& file);
  bool admit(const std::string& account, const std::string& password);  // a new name gets this password
  bool needsPassword(const std::string& account);
  std::string signature(const std::string& account, int time);  // carried by a client that has logged in on the web

  std::vector<Hero> heroes(const std::string& account, int server);
  std::optional<Hero> hero(int64_t id);
  std::optional<Hero> create(const std::string& account, int server, const std::string& name, int career, int now);  // none: name taken
  void save(const Hero& hero);
  int64_t newItemId() { return ++lastItem_; }

 private:
  Database database_;
  std::string secret_;
  int64_t lastItem_ = 0;
};

}  // namespace sandbox
