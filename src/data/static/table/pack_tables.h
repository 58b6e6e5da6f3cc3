#pragma once
#include <map>
#include <string>
#include <vector>

// Makes the file of all data tables from readable ones: gateTemplateList lies in <folder>/gate.txt. A table without a text is
// left out. Errors name the file, the line, the column and the value. `more`: texts that a program has written, by table.
std::string packTables(const std::string& folder, std::vector<std::string>& errors, const std::map<std::string, std::string>& more = {});
