#pragma once
// For the one source file that defines a table: see table.h.
#include "data/static/table/table_text.h"
#include "data/static/table/template_list.h"

template <class List>
std::string packRows(std::span<TableText> sources) {
  ByteWriter rows, table;
  typename List::CountType count = 0;
  std::map<std::vector<int64_t>, std::string> places;  // of two rows with one number only one would be found
  for (auto& source : sources) {
    auto from = source.rows().begin();
    for (auto& row : source.records<typename List::RowType>()) {
      rows.record(row);
      ++count;
      int line = (from++)->line;
      auto [first, isNew] = places.try_emplace(List::numbersOf(row), source.place(line));
      if (!isNew) source.error(line, "", "a row of this number stands already in " + first->second);
    }
  }
  if constexpr (sizeof(count) == 1) table.ubyte(count);
  else table.int32(count);
  return table.raw(rows.bytes()).take();
}

template <class List>
Table<List>::Table(int number, const char* fileName) : BaseTable(number, fileName, packRows<List>, new List) {}
