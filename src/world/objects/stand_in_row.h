#pragma once
// Looks up a table row. A server newer than the tables may name an unknown id: that gives a log line and a placeholder row, named after the
// id and without a picture.
#include <map>
#include <string>

#include "engine/base/log.h"

template <class List>
const typename List::RowType& rowOrStandIn(const List& table, const char* kind, int id) {
  if (auto* row = table.getTemplate(id)) return *row;
  static std::map<int, typename List::RowType> standIns;
  auto [at, added] = standIns.try_emplace(id);
  if (added) {
    at->second.name = std::to_string(id);
    logLine("there is no " + std::string(kind) + " " + at->second.name);
  }
  return at->second;
}
