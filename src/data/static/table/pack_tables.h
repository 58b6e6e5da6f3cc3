#pragma once
#include <map>
#include <string>
#include <vector>

#include "data/static/table/table_text.h"

// Makes the file of all data tables from readable ones: gateTemplateList is made of those named "gate". A table without a text is
// left out. Errors name the file, the line, the column and the value.
std::string packTables(std::map<std::string, std::vector<TableText>> sources, std::vector<std::string>& errors);
