/*
 * Reads all tables of a folder when one of them is first asked for, and answers later calls from
 * memory. A missing folder gives no rows.
 */
#include "builder/table.h"

#include "data/static/table/table_text.h"

std::vector<TableRow> readTable(const fs::path& file, const std::vector<std::string>& columns) {
  static std::map<fs::path, std::map<std::string, std::vector<TableText>>> folders;
  auto [tables, isNew] = folders.try_emplace(file.parent_path());
  if (isNew && fs::exists(file.parent_path())) tables->second = readTableTexts(file.parent_path());
  std::vector<TableRow> rows;
  // Tables with the same name are joined into one list of rows.
  for (TableText& table : tables->second[file.stem()]) {
    if (!table.errors().empty()) fail(file, table.errors()[0]);
    for (auto& row : table.rows()) {
      rows.emplace_back();
      for (auto& column : columns) rows.back()[column] = table.cellText(row, column);
    }
  }
  return rows;
}
