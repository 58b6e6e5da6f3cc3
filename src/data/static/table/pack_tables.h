#pragma once
#include <map>
#include <string>
#include <vector>

#include "data/static/table/table_text.h"

// Builds the binary file of all data tables from their text files. `sources` holds the texts by table name: gateTemplateList is built from
// those named "gate". A table without a text is left out. Errors name the file, the line, the column and the value.
std::string packTables(std::map<std::string, std::vector<TableText>> sources, std::vector<std::string>& errors);
