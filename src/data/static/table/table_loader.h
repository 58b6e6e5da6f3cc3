#pragma once
// Reads the file of all data tables, a little in each frame, so that the login screen goes on moving.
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

  // A block that is no table of rows, such as the word filter, goes to whoever asks for its number.
  void other(int id, std::function<void(ByteReader)> reader) { others_[id] = std::move(reader); }
  bool step(double milliseconds = 1);    // works about that long; false when everything is read
  bool whole() const { return whole_; }  // false: the file breaks off, or there is none

 private:
  struct Block {
    int id;
    ByteReader bytes;
  };
  bool parse();  // one row, or the start of the next table

  std::string file_;
  bool whole_ = true;
  std::vector<Block> blocks_;  // the next one last
  std::map<int, std::function<void(ByteReader)>> others_;
  Block active_{};
  BaseTemplateList* table_ = nullptr;
  int64_t rows_ = 0, parsed_ = 0;
};

bool loadTables();  // the game's own, all at once: for tools and tests; false: not there, or not whole
