// Makes the file of all data tables from the texts beside this one:
//   table_builder FOLDER_OF_THE_TEXTS FILE
#include <fstream>
#include <iostream>

#include "data/static/table/pack_tables.h"

int main(int count, char** words) {
  if (count != 3) return std::cerr << "table_builder FOLDER_OF_THE_TEXTS FILE\n", 1;
  std::vector<std::string> errors;
  std::string bytes = packTables(words[1], errors);
  for (auto& error : errors) std::cerr << words[1] << '/' << error << '\n';
  if (!errors.empty()) return 1;
  std::ofstream file(words[2], std::ios::binary);
  file << bytes;
  return file.flush() ? 0 : 1;
}
