#pragma once
// Reads the file of all data tables in small steps, one in each frame, so that the login screen keeps moving.
//
//   TableLoader loader(std::move(file));
//   if (!loader.readFor()) connect();  // once a frame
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
  void setBlockReader(int id, std::function<void(ByteReader)> reader) { blockReaders_[id] = std::move(reader); }
  bool readFor(double milliseconds = 1);           // reads for about that long; false when everything has been read
  bool isComplete() const { return isComplete_; }  // false if the file is missing or truncated

 private:
  struct Block {
    int id;
    ByteReader bytes;
  };
  bool readNext();    // one row, or the begin or end of a block; false at the end of the file
  bool beginBlock();  // false at the end of the file
  void parseOne();
  void endTable();

  std::string file_;
  bool isComplete_ = true;
  std::vector<Block> blocks_;  // the next block to read is the last element
  std::map<int, std::function<void(ByteReader)>> blockReaders_;
  Block active_{};
  BaseTemplateList* table_ = nullptr;
  int64_t rowCount_ = 0, rowsRead_ = 0;
};

bool loadTables();  // reads all tables in one call, for the sandbox, tests and benchmarks; false if the file is missing or truncated
