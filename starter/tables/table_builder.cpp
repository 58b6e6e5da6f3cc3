// Builds the file of all data tables from the text files in this folder:
//   table_builder FOLDER_OF_THE_TEXTS FILE
#include <ctime>
#include <iostream>
#include <set>

#include "data/static/table/pack_tables.h"
#include "engine/services/files.h"

namespace {

constexpr int64_t DAY_SECONDS = 86400,
                  OFFER_CHANGE_SECONDS = 12 * 3600;  // 20:00 in Beijing, the sandbox's time zone

// Returns the days on which the end-to-end test in tour/ plays, and the next hundred from today, as days since 1970. Requests name the rows
// of these days by a byte, so there can be at most 127.
std::set<int64_t> daysWithOffers() {
  constexpr int64_t FIRST_TOUR_DAY = 19'730, TOUR_DAYS = 15, DAYS_AHEAD = 100, DAYS_BACK = 2;
  std::set<int64_t> days;
  for (auto [first, count] : {std::pair(FIRST_TOUR_DAY, TOUR_DAYS), {std::time(nullptr) / DAY_SECONDS, DAYS_AHEAD}})
    for (int64_t day = first - DAYS_BACK; day < first + count; ++day) days.insert(day);
  return days;
}

// Repeats the rows of a ".daily" file in turn, one for each day. Each copy gets an id as its first column, and the times when it begins and
// ends as its last ones. The last copy never ends.
void repeatForEachDay(std::vector<TableText::Row>& rows) {
  if (rows.empty()) return;
  auto days = daysWithOffers();
  std::vector<TableText::Row> offers;
  for (int64_t day : days) {
    int64_t begin = day * DAY_SECONDS + OFFER_CHANGE_SECONDS, end = day == *days.rbegin() ? INT32_MAX : begin + DAY_SECONDS;
    auto& offer = offers.emplace_back(rows[static_cast<size_t>(day) % rows.size()]);
    offer.cells.insert(offer.cells.begin(), {std::to_string(offers.size()), {}});
    offer.cells.push_back({std::to_string(begin), {}});
    offer.cells.push_back({std::to_string(end), {}});
  }
  rows = std::move(offers);
}

}  // namespace

int main(int count, char** words) {
  if (count != 3) {
    std::cerr << "table_builder FOLDER_OF_THE_TEXTS FILE\n";
    return 1;
  }
  auto tables = readTableTexts(words[1]);
  for (auto& [name, texts] : readTableTexts(words[1], ".daily"))
    for (auto& text : texts) {
      repeatForEachDay(text.rows());
      tables[name].push_back(std::move(text));
    }
  std::vector<std::string> errors;
  std::string bytes = packTables(std::move(tables), errors);
  for (auto& error : errors) std::cerr << words[1] << '/' << error << '\n';
  if (!errors.empty()) return 1;
  return files::writeAtomically(words[2], bytes) ? 0 : 1;
}
