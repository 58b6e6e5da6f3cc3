// Makes the file of all data tables from the texts beside this one:
//   table_builder FOLDER_OF_THE_TEXTS FILE
#include <ctime>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <set>

#include "data/static/table/pack_tables.h"

namespace {

constexpr int64_t DAY = 86400, CHANGE_OF_OFFERS = 12 * 3600;  // 20:00 on the sandbox's clocks

// Requests name such a row by a byte, so there is room for 127 days: those of the tour, and a season from now on.
std::set<int64_t> daysWithOffers() {
  constexpr int64_t TOUR_BEGINS = 19'730, TOUR_DAYS = 15, SEASON = 100, LOOKING_BACK = 2;
  std::set<int64_t> days;
  for (auto [first, count] : {std::pair(TOUR_BEGINS, TOUR_DAYS), {std::time(nullptr) / DAY, SEASON}})
    for (int64_t day = first - LOOKING_BACK; day < first + count; ++day) days.insert(day);
  return days;
}

// The rows of a ".daily" file take turns by the date. Each gets an id before it, its begin and its end behind it; the last never ends.
std::string layOverTheDays(std::istream& file) {
  std::string text;
  std::vector<std::string> rows;
  for (std::string line; std::getline(file, line);) {
    if (line.starts_with(':')) text += line + '\n';
    else if (!line.empty() && !line.starts_with('#')) rows.push_back(line);
  }
  if (rows.empty()) return text;
  auto days = daysWithOffers();
  for (int id = 1; int64_t day : days) {
    int64_t begin = day * DAY + CHANGE_OF_OFFERS, end = day == *days.rbegin() ? INT32_MAX : begin + DAY;
    auto& row = rows[static_cast<size_t>(day) % rows.size()];
    text += std::to_string(id++) + ' ' + row + ' ' + std::to_string(begin) + ' ' + std::to_string(end) + '\n';
  }
  return text;
}

std::map<std::string, std::string> dailyTables(const std::string& folder) {
  std::map<std::string, std::string> tables;
  for (auto& entry : std::filesystem::recursive_directory_iterator(folder))
    if (entry.path().extension() == ".daily") {
      std::ifstream file(entry.path());
      tables[entry.path().stem()] = layOverTheDays(file);
    }
  return tables;
}

}  // namespace

int main(int count, char** words) {
  if (count != 3) return std::cerr << "table_builder FOLDER_OF_THE_TEXTS FILE\n", 1;
  std::vector<std::string> errors;
  std::string bytes = packTables(words[1], errors, dailyTables(words[1]));
  for (auto& error : errors) std::cerr << words[1] << '/' << error << '\n';
  if (!errors.empty()) return 1;
  std::ofstream file(words[2], std::ios::binary);
  file << bytes;
  return file.flush() ? 0 : 1;
}
