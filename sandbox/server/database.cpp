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
[[noreturn]] void exitWithError(const char* failure, const char* cause) {
  std::fprintf(stderr, "The sandbox's database cannot go on. %s: %s\n", failure, cause);
  std::exit(1);
}

// Reads a number from an SQLite file. Returns nullopt if the file is shorter.
std::optional<int64_t> readNumberAt(const std::string& file, std::streamoff offset) {
  std::ifstream in(file, std::ios::binary);
  std::array<char, 4> bytes{};
  if (!in.seekg(offset).read(bytes.data(), bytes.size())) return {};
  int64_t number = 0;
  for (char byte : bytes) number = number << 8 | static_cast<uint8_t>(byte);
  return number;
}

// Renames SQLite's log if it belongs to another copy of the database file. After a power cut, for example, a log stays beside the file, and
// SQLite writes it into the file at the next start. If somebody has replaced the file with another copy since the power cut, that would
// corrupt the copy. If the file is missing, SQLite would delete the log.
//
// checkpoint() gives each version of the file a number. The file's own log begins with page 1, which contains the next version's number, or
// the file's number if SQLite has already written a part of the log into the file.
void putForeignLogAside(const std::string& file) {
  constexpr std::streamoff VERSION_OFFSET = 60, LOG_PAGE_NUMBER_OFFSET = 32, LOG_PAGE_OFFSET = LOG_PAGE_NUMBER_OFFSET + 24;
  const std::string log = file + "-wal", renamedLog = log + ".old";
  const auto version = readNumberAt(file, VERSION_OFFSET), logVersion = readNumberAt(log, LOG_PAGE_OFFSET + VERSION_OFFSET);
  if (!logVersion) return;
  const bool isOwnLog = version && (readNumberAt(log, LOG_PAGE_NUMBER_OFFSET) != 1 || logVersion == *version + 1 || logVersion == version);
  if (isOwnLog) return;
  std::filesystem::rename(log, renamedLog);
  std::fprintf(stderr, "%s belongs to another copy of %s, and is %s now.\n", log.c_str(), file.c_str(), renamedLog.c_str());
}

// Reads the file's date without opening the file, because closing it again would release SQLite's locks on it.
std::filesystem::file_time_type dateOf(const std::string& file) {
  std::error_code missing;
  return std::filesystem::last_write_time(file, missing);
}
}  // namespace

Database::Database(const std::string& file) : file_(file) {
  putForeignLogAside(file);
  if (sqlite3_open(file.c_str(), &handle_) != SQLITE_OK) exitWithError(file.c_str(), sqlite3_errmsg(handle_));
  runScript("pragma busy_timeout = 5000; pragma journal_mode = wal; pragma synchronous = normal; pragma wal_autocheckpoint = 0;");
  if (!checkpoint()) return;
  // Begins with a random version, so that two copies of the file that are used separately hardly ever have the same version.
  runScript("pragma user_version = " + std::to_string(firstNumber("select abs(random()) % 1000000000")));
  checkpoint();
}

Database::~Database() {
  for (auto& [sql, statement] : statements_) sqlite3_finalize(statement);
  sqlite3_close(handle_);
}

void Database::runScript(const std::string& sql) {
  if (sqlite3_exec(handle_, sql.c_str(), nullptr, nullptr, nullptr) != SQLITE_OK) exitWithError(sql.c_str(), sqlite3_errmsg(handle_));
}

int64_t Database::firstNumber(const char* sql) {
  auto row = rows(sql);
  return row.next() ? row.number(0) : 0;
}

bool Database::checkpoint() {
  runScript("pragma busy_timeout = 0");  // the game does not wait for another program that reads the file
  const bool isComplete = firstNumber("pragma wal_checkpoint(truncate)") == 0;
  runScript("pragma busy_timeout = 5000");
  checkpointDate_ = dateOf(file_);
  if (isComplete) runScript("pragma user_version = " + std::to_string(firstNumber("pragma user_version") + 1));
  return isComplete;
}

bool Database::hasItsFile() const { return std::filesystem::exists(file_) && dateOf(file_) == checkpointDate_; }

sqlite3_stmt* Database::prepare(const char* sql) {
  sqlite3_stmt*& statement = statements_[sql];
  if (!statement && sqlite3_prepare_v2(handle_, sql, -1, &statement, nullptr) != SQLITE_OK) exitWithError(sql, sqlite3_errmsg(handle_));
  return statement;
}

void Database::bind(sqlite3_stmt* statement, int position, int64_t value) { sqlite3_bind_int64(statement, position, value); }
void Database::bind(sqlite3_stmt* statement, int position, std::string_view value) {
  sqlite3_bind_text(statement, position, value.data(), static_cast<int>(value.size()), SQLITE_TRANSIENT);
}
int64_t Database::lastId() const { return sqlite3_last_insert_rowid(handle_); }

Database::Rows::~Rows() {
  sqlite3_reset(statement_);
  sqlite3_clear_bindings(statement_);
}
bool Database::Rows::next() {
  int result = sqlite3_step(statement_);
  if (result != SQLITE_ROW && result != SQLITE_DONE) exitWithError(sqlite3_sql(statement_), sqlite3_errmsg(sqlite3_db_handle(statement_)));
  return result == SQLITE_ROW;
}
int64_t Database::Rows::number(int column) const { return sqlite3_column_int64(statement_, column); }
std::string Database::Rows::text(int column) const {
  auto* bytes = static_cast<const char*>(sqlite3_column_blob(statement_, column));
  return bytes ? std::string(bytes, static_cast<size_t>(sqlite3_column_bytes(statement_, column))) : std::string();
}

}  // namespace sandbox
