/*
 * Gives a table's rows as maps that hold just the requested columns.
 */
#pragma once
#include <map>
#include <string>
#include <vector>

#include "builder/files.h"

using TableRow = std::map<std::string, std::string>;  // cells by column name
std::vector<TableRow> readTable(const fs::path& file, const std::vector<std::string>& columns);
