#include "data/static/table/pack_tables.h"

#include <fstream>
#include <sstream>

#include "data/model/people/word_filters_info.h"
#include "data/static/all_tables.h"
#include "data/static/table/table_text.h"

template <class List> static std::string packTable(TableText& text) {
  ByteWriter out;
  out.list<typename List::CountType>(text.records<typename List::RowType>());
  return out.take();
}

static std::string packWordFilter(TableText& text) {
  ByteWriter out;
  for (auto& lists : text.records<WordFiltersInfo::Lists>()) out.record(lists);
  return out.take();
}

std::string packTables(const std::string& folder, std::vector<std::string>& errors) {
  ByteWriter tables;
  int count = 0;
  auto pack = [&](int id, std::string name, std::string (*table)(TableText&)) {
    name = name.substr(0, name.find("Template")) + ".txt";
    std::ifstream file(folder + "/" + name);
    if (!file) return;
    std::stringstream content;
    content << file.rdbuf();
    TableText text(name, content.str());
    std::string bytes = table(text);
    errors.insert(errors.end(), text.errors().begin(), text.errors().end());
    tables.ubyte(id).uint32(bytes.size()).raw(bytes);
    ++count;
  };
  pack(WordFiltersInfo::TABLE, "wordFilter", packWordFilter);
#define TABLE(id, List, name) pack(id, #name, packTable<List>);
#include "data/static/tables.def"
#undef TABLE
  ByteWriter file;
  return file.ubyte(count).raw(tables.bytes()).take();
}
