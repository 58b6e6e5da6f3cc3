#include "sandbox/server/database.h"

#include <sqlite3.h>

#include <array>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <optional>

namespace sandbox {

namespace {
[[noreturn]] void giveUp(const char* what, const char* why) {
  std::fprintf(stderr, "The sandbox's database cannot go on. %s: %s\n", what, why);
  std::exit(1);
}

// Reads a number from an SQLite file. Returns nullopt if the file is shorter.
std::optional<int64_t> numberAt(const std::string& file, std::streamoff place) {
  std::ifstream in(file, std::ios::binary);
  std::array<char, 4> bytes{};
  if (!in.seekg(place).read(bytes.data(), bytes.size())) return {};
  int64_t number = 0;
  for (char byte : bytes) number = number << 8 | static_cast<uint8_t>(byte);
  return number;
}

// Renames SQLite's log if it belongs to another copy of the database file. After a power cut, for example, a log stays beside the file, and
// SQLite writes it into the file at the next start. If somebody has replaced the file with another copy since the power cut, that would
// corrupt the copy. If the file is missing, SQLite would delete the log.
//
// settle() gives each version of the file a number. The file's own log begins with page 1, which contains the next version's number, or the
// file's number if SQLite has already written a part of the log into the file.
void putForeignLogAside(const std::string& file) {
  constexpr std::streamoff VERSION = 60, LOG_PAGE = 32, LOG_CONTENT = LOG_PAGE + 24;
  const std::string log = file + "-wal", aside = log + ".old";
  const auto own = numberAt(file, VERSION), next = numberAt(log, LOG_CONTENT + VERSION);
  if (!next || (own && (numberAt(log, LOG_PAGE) != 1 || next == *own + 1 || next == own))) return;
  std::filesystem::rename(log, aside);
  std::fprintf(stderr, "%s belongs to another copy of %s, and is %s now.\n", log.c_str(), file.c_str(), aside.c_str());
}

// Reads the file's date without opening the file, because closing it again would release SQLite's locks on it.
std::filesystem::file_time_type dateOf(const std::string& file) {
  std::error_code missing;
  return std::filesystem::last_write_time(file, missing);
}
}  // namespace

Database::Database(const std::string& file) : file_(file) {
  putForeignLogAside(file);
  if (sqlite3_open(file.c_str(), &handle_) != SQLITE_OK) giveUp(file.c_str(), sqlite3_errmsg(handle_));
  script("pragma busy_timeout = 5000; pragma journal_mode = wal; pragma synchronous = normal; pragma wal_autocheckpoint = 0;");
  if (!settle()) return;
  // Begins with a random version, so that two copies of the file that are used separately hardly ever have the same version.
  script("pragma user_version = " + std::to_string(first("select abs(random()) % 1000000000")));
  settle();
}

Database::~Database() {
  for (auto& [sql, statement] : statements_) sqlite3_finalize(statement);
  sqlite3_close(handle_);
}

void Database::script(const std::string& sql) {
  if (sqlite3_exec(handle_, sql.c_str(), nullptr, nullptr, nullptr) != SQLITE_OK) giveUp(sql.c_str(), sqlite3_errmsg(handle_));
}

int64_t Database::first(const char* sql) {
  auto row = rows(sql);
  return row.next() ? row.number(0) : 0;
}

bool Database::settle() {
  script("pragma busy_timeout = 0");  // the game does not wait for another program that reads the file
  const bool settled = first("pragma wal_checkpoint(truncate)") == 0;
  script("pragma busy_timeout = 5000");
  writtenAt_ = dateOf(file_);
  if (settled) script("pragma user_version = " + std::to_string(first("pragma user_version") + 1));
  return settled;
}

bool Database::hasItsFile() const { return std::filesystem::exists(file_) && dateOf(file_) == writtenAt_; }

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
