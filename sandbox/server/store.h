#pragma once
// Persistent storage for accounts, heroes and the records of all server features.
#include "sandbox/hero.h"
#include "sandbox/server/database.h"
#include "sandbox/server/record_cache.h"

namespace sandbox {

class Store {
 public:
  explicit Store(const std::string& file);
  // Finds the account whose name differs at most in case and blanks at the end, because phone keyboards capitalise words and add a blank.
  // Returns its stored name or, for a new account, the typed name without those blanks.
  std::string findAccountName(const std::string& typedName);
  bool checkOrSetPassword(const std::string& account, const std::string& password);  // sets it if the account is new
  bool needsPassword(const std::string& account);
  std::string signature(const std::string& account, int timeSeconds);  // sent by a client as proof that it has logged in on the web

  std::vector<Hero*> heroes(const std::string& account, int server);
  std::vector<int64_t> heroIds();
  Hero* hero(int64_t id);                 // changes to it are saved; for heroes who are online, only World::hero is up to date
  int64_t idOf(const std::string& name);  // 0 if there is no such hero
  // Returns nullptr if the name is taken.
  Hero* create(const std::string& account, int server, const std::string& name, Career career, int nowSeconds);
  bool rename(int64_t id, const std::string& name);  // false if the name is taken
  int64_t newItemId() { return ++counters_[LAST_ITEM_ID]; }
  void save();        // writes all changes in one transaction
  void checkpoint();  // writes the database's log back into its file, for people who copy only the file
  bool hasItsFile() const { return database_.hasItsFile(); }

 private:
  friend class BaseRecordCache;
  enum { LAST_ITEM_ID };
  void addCache(const std::string& name, BaseRecordCache& cache);
  void removeCache(const std::string& name) { caches_.erase(name); }
  std::string record(const std::string& name, int64_t owner);
  std::vector<int64_t> owners(const std::string& name);
  void write(const std::string& name, int64_t owner, const std::string& bytes);

  Database database_;
  bool isPersistent_;
  std::string signatureKey_;
  bool isInTransaction_ = false;
  bool isCheckpointed_ = true;
  std::map<std::string, BaseRecordCache*> caches_;
  RecordCache<Hero> heroes_{*this, "hero"};
  RecordCache<int64_t> counters_{*this, "counters"};
};

}  // namespace sandbox
