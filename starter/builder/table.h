#pragma once
// A data table as pictures need it: rows whose cells are asked for by the name of their column.
#include <map>
#include <string>
#include <vector>

#include "builder/files.h"

using TableRow = std::map<std::string, std::string>;  // of the columns that were asked for
std::vector<TableRow> readTable(const fs::path& file, const std::vector<std::string>& columns);
