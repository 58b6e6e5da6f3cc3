#pragma once
// Packs the text files of a table into bytes. Included only by source files that define a table.
#include "data/static/table/table_text.h"
#include "data/static/table/template_list.h"

template <class List>
std::string packRows(std::span<TableText> sources) {
  using Keys = std::vector<int64_t>;
  struct DuplicateRow {
    TableText& source;
    int line;
    Keys keys;
  };
  ByteWriter rows, table;
  typename List::CountType count = 0;
  std::map<Keys, std::string> locations;
  std::vector<DuplicateRow> duplicates;  // an error, because only one of the rows would be found
  for (auto& source : sources) {
    auto textRow = source.rows().begin();
    for (auto& row : source.records<typename List::RowType>()) {
      rows.record(row);
      ++count;
      int line = textRow->line;
      ++textRow;
      auto keys = List::keysOf(row);
      bool isNew = locations.try_emplace(keys, source.location(line)).second;
      if (!isNew) duplicates.push_back({source, line, keys});
    }
  }
  for (auto& [source, line, keys] : duplicates) {
    std::string first = locations.at(keys);
    while (!locations.try_emplace(keys).second) ++keys.back();
    source.error(line, "", "there is already a row with this number in " + first + "; " + std::to_string(keys.back()) + " is free");
  }
  if constexpr (sizeof(count) == 1) table.ubyte(count);
  else table.int32(count);
  return table.raw(rows.bytes()).take();
}

template <class List>
Table<List>::Table(int number, const char* fileName) : BaseTable(number, fileName, packRows<List>, new List) {}
