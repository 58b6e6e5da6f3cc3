/*
 * Reads a table file into one map for each row, with the requested columns only; the table's first
 * error goes to `fail`.
 */
#include "builder/table.h"

#include "data/static/table/table_text.h"

std::vector<TableRow> readTable(const fs::path& file, const std::vector<std::string>& columns) {
  const TableText table(file.filename().string(), read(file));
  if (!table.errors().empty()) fail(file, table.errors()[0]);
  std::vector<TableRow> rows;
  for (auto& row : table.rows())
    for (auto& column : columns) {
      // The first column opens the row, so without columns there are no rows.
      if (&column == &columns[0]) rows.emplace_back();
      rows.back()[column] = table.word(row, column);
    }
  return rows;
}
