#pragma once
// Packs the text files of a table into bytes. Included only by source files that define a table.
#include "data/static/table/table_text.h"
#include "data/static/table/template_list.h"

template <class List>
std::string packRows(std::span<TableText> sources) {
  ByteWriter rows, table;
  typename List::CountType count = 0;
  // Where each row number is used. A repeated number is an error, because only one of its rows would be found.
  std::map<std::vector<int64_t>, std::string> places;
  struct Repeated {
    TableText& source;
    int line;
    std::vector<int64_t> number;
  };
  std::vector<Repeated> repeated;
  for (auto& source : sources) {
    auto from = source.rows().begin();
    for (auto& row : source.records<typename List::RowType>()) {
      rows.record(row);
      ++count;
      int line = (from++)->line;
      auto number = List::numbersOf(row);
      if (!places.try_emplace(number, source.place(line)).second) repeated.push_back({source, line, number});
    }
  }
  for (auto& [source, line, number] : repeated) {
    std::string first = places.at(number);
    while (!places.try_emplace(number).second) ++number.back();
    source.error(line, "", "there is already a row with this number in " + first + "; " + std::to_string(number.back()) + " is free");
  }
  if constexpr (sizeof(count) == 1) table.ubyte(count);
  else table.int32(count);
  return table.raw(rows.bytes()).take();
}

template <class List>
Table<List>::Table(int number, const char* fileName) : BaseTable(number, fileName, packRows<List>, new List) {}
