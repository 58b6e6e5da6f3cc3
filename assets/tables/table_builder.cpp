// Builds the file of all data tables from the text files in this folder:
//   table_builder FOLDER_OF_THE_TEXTS FILE
#include <algorithm>
#include <array>
#include <chrono>
#include <ctime>
#include <iostream>
#include <set>

#include "data/static/table/pack_tables.h"
#include "engine/base/find.h"
#include "engine/services/files.h"

namespace {

constexpr int64_t DAY_SECONDS = 86400,
                  OFFER_CHANGE_SECONDS = 12 * 3600;  // 20:00 in Beijing, the sandbox's time zone

// The first day of this week, in days since 1970: tables that are built in the same week are equal. As in other build tools, the variable
// SOURCE_DATE_EPOCH replaces the clock, so that a build can be repeated later.
int64_t firstDay() {
  auto* chosenSeconds = std::getenv("SOURCE_DATE_EPOCH");
  return (chosenSeconds ? std::atoll(chosenSeconds) : std::time(nullptr)) / DAY_SECONDS / 7 * 7;
}

// Returns the days on which the end-to-end test in tour/ plays, and at least the next hundred, as days since 1970. Requests name the rows
// of these days by a byte, so there can be at most 127.
std::set<int64_t> daysWithOffers() {
  constexpr int64_t FIRST_TOUR_DAY = 19'730, TOUR_DAYS = 15, DAYS_AHEAD = 108, DAYS_BACK = 2;
  constexpr int64_t LAST_DAY = INT32_MAX / DAY_SECONDS;
  std::set<int64_t> days;
  for (auto [first, count] : {std::pair(FIRST_TOUR_DAY, TOUR_DAYS), {firstDay(), DAYS_AHEAD}})
    for (int64_t day = first - DAYS_BACK; day < std::min(first + count, LAST_DAY); ++day) days.insert(day);
  return days;
}

// Repeats the rows of a ".daily" file in turn, one for each day. Each copy gets an id as its first column, and the times when it begins and
// ends as its last ones. The last copy never ends.
void repeatForEachDay(std::vector<TableText::Row>& rows) {
  if (rows.empty()) return;
  auto days = daysWithOffers();
  std::vector<TableText::Row> offers;
  for (int64_t day : days) {
    int64_t begin = day * DAY_SECONDS + OFFER_CHANGE_SECONDS;
    int64_t end = day == *days.rbegin() ? INT32_MAX : begin + DAY_SECONDS;
    auto& offer = offers.emplace_back(rows[static_cast<size_t>(day) % rows.size()]);
    offer.cells.insert(offer.cells.begin(), {std::to_string(offers.size()), {}});
    offer.cells.push_back({std::to_string(begin), {}});
    offer.cells.push_back({std::to_string(end), {}});
  }
  rows = std::move(offers);
}

using std::chrono::sys_days, std::chrono::year_month_day;
using namespace std::chrono_literals;

// Two feasts of the Chinese calendar, until the end of the tables' times, which have 32 bits.
constexpr std::array NEW_YEARS{2027y / 2 / 6,  2028y / 1 / 26, 2029y / 2 / 13, 2030y / 2 / 3,  2031y / 1 / 23, 2032y / 2 / 11,
                               2033y / 1 / 31, 2034y / 2 / 19, 2035y / 2 / 8,  2036y / 1 / 28, 2037y / 2 / 15};
constexpr std::array MAGPIE_FEASTS{2027y / 8 / 8, 2028y / 8 / 26, 2029y / 8 / 16, 2030y / 8 / 5,  2031y / 8 / 24, 2032y / 8 / 12,
                                   2033y / 8 / 1, 2034y / 8 / 20, 2035y / 8 / 10, 2036y / 8 / 28, 2037y / 8 / 17};

struct Season {
  std::string_view name;
  int daysBefore, daysFromFeast;  // the feast is the first of `daysFromFeast`
  std::array<year_month_day, 11> feasts;
};
constexpr Season SEASONS[] = {{"新春", 7, 15, NEW_YEARS}, {"七夕", 6, 1, MAGPIE_FEASTS}};

// Replaces the season at the end of each row of a ".yearly" file by the times when this season begins and ends: in this year, or in the
// next one if it is over. After the last feast, it stays over.
void fillInSeasons(TableText& text) {
  constexpr int64_t TIME_ZONE_SECONDS = 8 * 3600;
  for (auto& row : text.rows()) {
    std::string& cell = row.cells.back().text;
    auto* season = findBy(SEASONS, cell, &Season::name);
    if (!season) {
      text.error(row.line, "", "there is no season \"" + cell + "\"");
      continue;
    }
    int64_t begin = 0, end = 0;
    for (auto feast : season->feasts) {
      int64_t midnight = sys_days(feast).time_since_epoch().count() * DAY_SECONDS - TIME_ZONE_SECONDS;
      begin = midnight - season->daysBefore * DAY_SECONDS;
      end = midnight + season->daysFromFeast * DAY_SECONDS;
      if (end > firstDay() * DAY_SECONDS) break;
    }
    cell = std::to_string(begin);
    row.cells.push_back({std::to_string(end), {}});
  }
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 3) {
    std::cerr << "table_builder FOLDER_OF_THE_TEXTS FILE\n";
    return 1;
  }
  auto tables = readTableTexts(arguments[1]);
  for (auto& [name, texts] : readTableTexts(arguments[1], ".daily"))
    for (auto& text : texts) {
      repeatForEachDay(text.rows());
      tables[name].push_back(std::move(text));
    }
  for (auto& [name, texts] : readTableTexts(arguments[1], ".yearly"))
    for (auto& text : texts) {
      fillInSeasons(text);
      tables[name].insert(tables[name].begin(), std::move(text));  // players see the events of the season first
    }
  std::vector<std::string> errors;
  std::string bytes = packTables(std::move(tables), errors);
  for (auto& error : errors) std::cerr << arguments[1] << '/' << error << '\n';
  if (!errors.empty()) return 1;
  bool isUpToDate = files::readFromDisk(arguments[2]) == bytes;
  return isUpToDate || files::writeAtomically(arguments[2], bytes) ? 0 : 1;
}
