/*
 * Keeps accounts, heroes and the records of the server's features in one SQLite database. Accounts
 * and rows of the hero table are written when they change, whereas records wait in caches that
 * register through addCache(). save() lets every cache write its changed records, and commits them
 * in one transaction. A hero exists both as a row, by which it is found, and as a record, which
 * hero() makes from the row on first use.
 */
#include "sandbox/server/store.h"

#include <cstdio>
#include <cstdlib>
#include <utility>

#include "sandbox/server/secrets.h"

namespace sandbox {

namespace {
// With autoincrement, SQLite never gives the id of a deleted hero to a new one, so a new hero
// cannot come upon records kept under an old id.
constexpr const char* TABLES = R"(
  create table if not exists secret (value blob);
  create table if not exists account (name text primary key, salt blob, hash blob);
  create table if not exists hero (
    id integer primary key autoincrement, account text, name text unique, server integer, career integer, created integer);
  create index if not exists heroOfAccount on hero (account, server);
  create table if not exists record (name text, owner integer, bytes blob, primary key (name, owner)) without rowid;)";
}  // namespace

Store::Store(const std::string& file) : database_(file), isPersistent_(file != ":memory:") {
  database_.runScript(TABLES);
  if (auto rows = database_.rows("select value from secret"); rows.next()) signatureKey_ = rows.text(0);
  if (!signatureKey_.empty()) return;
  // The key is stored, so signatures stay valid when the server restarts with the same file.
  signatureKey_ = secrets::random(32);
  database_.run("insert into secret values (?)", signatureKey_);
}

std::string Store::findAccountName(const std::string& typedName) {
  // Ignores case and trailing spaces, but prefers the closest match. If "bob" and then "Bob" are
  // stored, "Bob " finds "Bob", while "BOB" matches neither exactly and finds "bob", the first one
  // added.
  auto row = database_.rows(
      "select name from account where rtrim(name) = rtrim(?1) collate nocase order by name = ?1 desc, rtrim(name) = rtrim(?1) desc, rowid",
      typedName);
  // An unknown name only loses its trailing spaces. For a name of nothing but spaces, npos + 1
  // wraps to 0 and the result is empty.
  return row.next() ? row.text(0) : typedName.substr(0, typedName.find_last_not_of(' ') + 1);
}

// An unknown account is created with the given password, and the call succeeds. The name is
// compared exactly here, so a typed name has to go through findAccountName() first, or "BOB" would
// become a second account beside "bob".
bool Store::checkOrSetPassword(const std::string& account, const std::string& password) {
  auto effort = isPersistent_ ? secrets::Effort::full : secrets::Effort::slight;
  if (auto rows = database_.rows("select salt, hash from account where name = ?", account); rows.next())
    return secrets::areEqual(secrets::hash(password, rows.text(0), effort), rows.text(1));
  auto salt = secrets::random(16);
  database_.run("insert into account values (?, ?, ?)", account, salt, secrets::hash(password, salt, effort));
  return true;
}

bool Store::needsPassword(const std::string& account) { return database_.rows("select 1 from account where name = ?", account).next(); }

std::string Store::signature(const std::string& account, int timeSeconds) {
  // The time contains no space, so the first space always divides the two parts, and different
  // pairs cannot give the same text.
  return secrets::sign(std::to_string(timeSeconds) + " " + account, signatureKey_);
}

static std::vector<int64_t> numbersOf(Database::Rows&& rows) {
  std::vector<int64_t> numbers;
  while (rows.next()) numbers.push_back(rows.number(0));
  return numbers;
}

std::vector<Hero*> Store::heroes(const std::string& account, int server) {
  auto ids = numbersOf(database_.rows("select id from hero where account = ? and server = ? order by id", account, server));
  std::vector<Hero*> result;
  for (auto id : ids) result.push_back(hero(id));
  return result;
}

std::vector<int64_t> Store::heroIds() { return numbersOf(database_.rows("select id from hero order by id")); }

Hero* Store::hero(int64_t id) {
  // An id of 0 marks a blank record, which means that none has been saved for this hero yet.
  bool isStored = heroes_.read(id).id != 0;
  if (isStored) return &heroes_[id];
  auto row = database_.rows("select account, name, server, career, created from hero where id = ?", id);
  if (!row.next()) return nullptr;
  // Filled from the row, for a new hero or one whose record was never saved. If the program stops
  // between create() and the next save(), the hero is therefore not lost.
  auto& hero = heroes_[id];
  hero = {id, row.text(0), row.text(1), row.intNumber(2), Career{row.intNumber(3)}, ServerTime{row.number(4)}};
  return &hero;
}

int64_t Store::idOf(const std::string& name) {
  auto row = database_.rows("select id from hero where name = ?", name);
  return row.next() ? row.number(0) : 0;
}

Hero* Store::create(const std::string& account, int server, const std::string& name, Career career, int nowSeconds) {
  if (idOf(name)) return nullptr;
  database_.run("insert into hero (account, name, server, career, created) values (?, ?, ?, ?, ?)", account, name, server, career,
                nowSeconds);
  return hero(database_.lastId());
}

bool Store::rename(int64_t id, const std::string& name) {
  // The hero's own present name counts as taken too, so renaming to it returns false.
  if (idOf(name) || !hero(id)) return false;
  database_.run("update hero set name = ? where id = ?", name, id);
  // The name is kept twice: idOf() searches the table, while users of the Hero read the record.
  // Both have to change together.
  hero(id)->name = name;
  return true;
}

void Store::addCache(const std::string& name, BaseRecordCache& cache) {
  // Two caches with one name would overwrite each other's records, so the program stops at once.
  bool isNew = caches_.emplace(name, &cache).second;
  if (isNew) return;
  std::fprintf(stderr, "Two server features keep their records under the name \"%s\".\n", name.c_str());
  std::abort();
}

std::string Store::record(const std::string& name, int64_t owner) {
  auto row = database_.rows("select bytes from record where name = ? and owner = ?", name, owner);
  return row.next() ? row.text(0) : std::string();
}

std::vector<int64_t> Store::owners(const std::string& name) {
  return numbersOf(database_.rows("select owner from record where name = ?", name));
}

void Store::write(const std::string& name, int64_t owner, const std::string& bytes) {
  // The first write after a save() opens the transaction, and later ones join it. A crash before
  // the commit thus leaves the records as they were at the last save().
  if (!isInTransaction_) database_.run("begin");
  isInTransaction_ = true;
  database_.run("insert or replace into record values (?, ?, ?)", name, owner, bytes);
}

void Store::save() {
  // This must come before the test below, because it is the caches' calls of write() that open the
  // transaction.
  for (auto& [name, cache] : caches_) cache->save();
  if (!isInTransaction_) return;
  isInTransaction_ = false;
  database_.run("commit");
  isCheckpointed_ = false;
}

void Store::checkpoint() {
  // Tried again on each call until the database reports success, then skipped until save() has
  // committed something new.
  if (!isCheckpointed_) isCheckpointed_ = database_.checkpoint();
}

}  // namespace sandbox
