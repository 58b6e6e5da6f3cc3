#pragma once
// Reads the file of all data tables in small steps, one in each frame, so that the login screen keeps moving.
//
//   TableLoader loader(std::move(file));
//   if (!loader.step()) connect();                          // once a frame
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/bytes.h"

class BaseTemplateList;

class TableLoader {
 public:
  explicit TableLoader(std::string file);
  TableLoader(const TableLoader&) = delete;
  TableLoader& operator=(const TableLoader&) = delete;

  // Registers a reader for a block that is not a table of rows, such as the word filter.
  void other(int id, std::function<void(ByteReader)> reader) { others_[id] = std::move(reader); }
  bool step(double milliseconds = 1);    // reads for about that long; false when everything has been read
  bool whole() const { return whole_; }  // false if the file is missing or truncated

 private:
  struct Block {
    int id;
    ByteReader bytes;
  };
  bool parse();  // reads one row or begins the next table; false at the end of the file

  std::string file_;
  bool whole_ = true;
  std::vector<Block> blocks_;  // the next block to read is the last element
  std::map<int, std::function<void(ByteReader)>> others_;
  Block active_{};
  BaseTemplateList* table_ = nullptr;
  int64_t rows_ = 0, parsed_ = 0;
};

bool loadTables();  // reads all tables in one call, for the sandbox, tests and benchmarks; false if the file is missing or truncated
