#pragma once
// For the one source file that defines a table: see table.h.
#include "data/static/table/table_text.h"
#include "data/static/table/template_list.h"

template <class List>
std::string packRows(std::span<TableText> sources) {
  ByteWriter rows, table;
  typename List::CountType count = 0;
  for (auto& source : sources)
    for (auto& row : source.records<typename List::RowType>()) {
      rows.record(row);
      ++count;
    }
  if constexpr (sizeof(count) == 1) table.ubyte(count);
  else table.int32(count);
  return table.raw(rows.bytes()).take();
}

template <class List>
Table<List>::Table(int number, const char* fileName) : BaseTable(number, fileName, packRows<List>, new List) {}
