#pragma once
// Looks up a table row. For an unknown id, which a server newer than the tables may send, returns a placeholder row that has the id as its
// name and no picture, and logs this once.
#include <map>
#include <string>

#include "engine/base/log.h"

template <class List>
const typename List::RowType& rowOrPlaceholder(const List& table, const char* kind, int id) {
  if (auto* row = table.getTemplate(id)) return *row;
  static std::map<int, typename List::RowType> placeholders;
  auto [entry, added] = placeholders.try_emplace(id);
  if (added) {
    entry->second.name = std::to_string(id);
    logLine("there is no " + std::string(kind) + " " + entry->second.name);
  }
  return entry->second;
}
