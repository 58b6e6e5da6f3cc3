#pragma once
// Data tables and maps for a test. The rows are written and read in the format of the real files.
#include <gtest/gtest.h>

#include <filesystem>
#include <string>
#include <vector>

#include "data/static/companions/companion_template.h"
#include "data/static/table/template_list.h"
#include "data/static/world/map_file.h"
#include "engine/app/app.h"
#include "engine/services/files.h"
#include "tests/support/folder.h"

template <class List>
void fill(List& table, const std::vector<typename List::RowType>& rows) {
  std::string bytes = ByteWriter().list<typename List::CountType>(rows).take();
  ByteReader in(bytes);
  BaseTemplateList& list = table;
  for (int64_t rowsLeft = list.beginTable(in); rowsLeft > 0; --rowsLeft) list.parseOne(in);
  list.complete();
}

// Rows that stay in a table until the end of the block, whichever way the test leaves it.
template <class List>
class TableRows {
 public:
  TableRows(List& table, const std::vector<typename List::RowType>& rows) : table_(table) { fill(table, rows); }
  TableRows(const TableRows&) = delete;
  ~TableRows() { fill(table_, {}); }

 private:
  List& table_;
};

// Call this after the login screen has been opened for the first time: it then reads all tables in the background, in the order of their
// numbers. Waits for the last one.
inline void waitForTables() {
  auto& last = *allTemplates::godTalentTemplateList;
  fill(last, {});
  EXPECT_TRUE(app().runUntil([&] { return !last.getTemplates().empty(); }, 60 * 60));
}

// Writes a map of 2000 x 1200 pixels. `blocked(column, row)` tells which cells cannot be walked on. A running game finds the map if
// `folder` is files::updateFolder().
template <class Folder, class Blocked>
void writeMap(const Folder& folder, int path, Blocked blocked) {
  MapFile map{.path = path, .width = 2000, .height = 1200, .grid = {.columns = 50, .rows = 30}};
  for (int row = 0; row < map.grid.rows; ++row)
    for (int column = 0; column < map.grid.columns; ++column) map.grid.cells.push_back(!blocked(column, row));
  std::string mapFolder = folder / ("res/image/map/" + std::to_string(path));
  std::filesystem::create_directories(mapFolder);
  files::writeAtomically(mapFolder + "/data.txt", ByteWriter().record(map).bytes());
}
