/*
 * Keeps the registry of data tables, which fills itself as the global Table variables are
 * constructed.
 */
#include "data/static/table/table.h"

#include <stdexcept>

#include "data/static/table/template_list.h"

// A static inside a function is created at the first call, so tables can register in whatever
// order the source files are initialised.
static std::map<int, const BaseTable*>& definedTables() {
  static std::map<int, const BaseTable*> tables;
  return tables;
}

BaseTable::BaseTable(int number, const char* fileName, Pack packRows, BaseTemplateList* list)
    : id(number), name(fileName), pack(packRows), list_(list) {
  if (!definedTables().emplace(id, this).second) throw std::logic_error("two data tables have the number " + std::to_string(id));
}

BaseTable::~BaseTable() = default;

const std::map<int, const BaseTable*>& BaseTable::all() { return definedTables(); }

BaseTemplateList* BaseTable::find(int id) {
  auto* table = valueAt(all(), id);
  return table ? table->list_.get() : nullptr;
}
