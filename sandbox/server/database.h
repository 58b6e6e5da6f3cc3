#pragma once
// SQLite with prepared statements only: values never become part of a query's text. If the database can't read or write, for example on a
// full disk, the program prints the reason and exits, so that clients are never told of changes that were not stored.
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>

struct sqlite3;
struct sqlite3_stmt;

namespace sandbox {

class Database {
 public:
  // The rows of one query. The query ends when this object is destroyed.
  class Rows {
   public:
    explicit Rows(sqlite3_stmt* statement) : statement_(statement) {}
    Rows(const Rows&) = delete;
    ~Rows();
    bool next();
    int64_t number(int column) const;
    int intNumber(int column) const { return static_cast<int>(number(column)); }
    std::string text(int column) const;  // also for raw bytes

   private:
    sqlite3_stmt* statement_;
  };

  explicit Database(const std::string& file);  // ":memory:" leaves no file
  ~Database();
  template <class... Values>
  Rows rows(const char* sql, const Values&... values) {
    sqlite3_stmt* statement = prepare(sql);
    int position = 0;
    (bind(statement, ++position, values), ...);
    return Rows(statement);
  }
  template <class... Values>
  void run(const char* sql, const Values&... values) {
    rows(sql, values...).next();
  }
  int64_t lastId() const;
  void runScript(const std::string& sql);
  bool checkpoint();        // writes the write-ahead log into the file, for people who copy only the file; false if that has to wait
  bool hasItsFile() const;  // false if somebody has removed or replaced the file

 private:
  int64_t firstNumber(const char* sql);
  sqlite3_stmt* prepare(const char* sql);
  static void bind(sqlite3_stmt* statement, int position, int64_t value);
  static void bind(sqlite3_stmt* statement, int position, std::string_view value);
  const std::string file_;
  std::filesystem::file_time_type checkpointDate_;  // the file's date after checkpoint(); nothing else writes to the file
  sqlite3* handle_ = nullptr;
  std::map<const char*, sqlite3_stmt*> statements_;
};

}  // namespace sandbox
