#include "sandbox/server/database.h"

#include <sqlite3.h>

#include <cstdio>
#include <cstdlib>

namespace sandbox {

namespace {
[[noreturn]] void giveUp(const char* what, const char* why) {
  std::fprintf(stderr, "The sandbox's database cannot go on. %s: %s\n", what, why);
  std::exit(1);
}
}  // namespace

Database::Database(const std::string& file) {
  if (sqlite3_open(file.c_str(), &handle_) != SQLITE_OK) giveUp(file.c_str(), sqlite3_errmsg(handle_));
  script("pragma busy_timeout = 5000; pragma journal_mode = wal; pragma synchronous = normal;");
}

Database::~Database() {
  for (auto& [sql, statement] : statements_) sqlite3_finalize(statement);
  sqlite3_close(handle_);
}

void Database::script(const char* sql) {
  if (sqlite3_exec(handle_, sql, nullptr, nullptr, nullptr) != SQLITE_OK) giveUp(sql, sqlite3_errmsg(handle_));
}

sqlite3_stmt* Database::prepared(const char* sql) {
  sqlite3_stmt*& statement = statements_[sql];
  if (!statement && sqlite3_prepare_v2(handle_, sql, -1, &statement, nullptr) != SQLITE_OK) giveUp(sql, sqlite3_errmsg(handle_));
  return statement;
}

void Database::bind(sqlite3_stmt* statement, int place, int64_t value) { sqlite3_bind_int64(statement, place, value); }
void Database::bind(sqlite3_stmt* statement, int place, std::string_view value) {
  sqlite3_bind_text(statement, place, value.data(), static_cast<int>(value.size()), SQLITE_TRANSIENT);
}
int64_t Database::lastId() const { return sqlite3_last_insert_rowid(handle_); }

Database::Rows::~Rows() {
  sqlite3_reset(statement_);
  sqlite3_clear_bindings(statement_);
}
bool Database::Rows::next() {
  int result = sqlite3_step(statement_);
  if (result != SQLITE_ROW && result != SQLITE_DONE) giveUp(sqlite3_sql(statement_), sqlite3_errmsg(sqlite3_db_handle(statement_)));
  return result == SQLITE_ROW;
}
int64_t Database::Rows::number(int column) const { return sqlite3_column_int64(statement_, column); }
std::string Database::Rows::text(int column) const {
  auto* from = static_cast<const char*>(sqlite3_column_blob(statement_, column));
  return from ? std::string(from, static_cast<size_t>(sqlite3_column_bytes(statement_, column))) : std::string();
}

}  // namespace sandbox
