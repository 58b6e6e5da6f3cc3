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
    int whole(int column) const { return static_cast<int>(number(column)); }
    std::string text(int column) const;  // also for raw bytes

   private:
    sqlite3_stmt* statement_;
  };

  explicit Database(const std::string& file);  // ":memory:" leaves no file
  ~Database();
  template <class... Values>
  Rows rows(const char* sql, const Values&... values) {
    sqlite3_stmt* statement = prepared(sql);
    int place = 0;
    (bind(statement, ++place, values), ...);
    return Rows(statement);
  }
  template <class... Values>
  void run(const char* sql, const Values&... values) {
    rows(sql, values...).next();
  }
  int64_t lastId() const;
  void script(const std::string& sql);
  bool settle();            // writes the write-ahead log into the file, for people who copy only the file; false if that has to wait
  bool hasItsFile() const;  // false if somebody has removed or replaced the file

 private:
  int64_t first(const char* sql);
  sqlite3_stmt* prepared(const char* sql);
  static void bind(sqlite3_stmt* statement, int place, int64_t value);
  static void bind(sqlite3_stmt* statement, int place, std::string_view value);
  const std::string file_;
  std::filesystem::file_time_type writtenAt_;  // date of the file after settle(); nothing else writes to the file
  sqlite3* handle_ = nullptr;
  std::map<const char*, sqlite3_stmt*> statements_;
};

}  // namespace sandbox
