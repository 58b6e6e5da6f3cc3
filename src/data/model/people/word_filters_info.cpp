#include "data/model/people/word_filters_info.h"

#include <algorithm>

#include "core/split.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

Model<WordFiltersInfo> models::wordFiltersInfo{Lasts::allRoles};

constexpr size_t EMPTY_TABLE = 128;                 // in bytes; a table that is not longer contains no filters
constexpr char32_t BROKEN = 0xFFFD, LAST = 0xFFFF;  // names must not contain characters above LAST, such as emoji

// Whether a character is a space or has no visible width, such as a joiner, a direction mark or a soft hyphen.
static bool isBlank(char32_t letter) {
  constexpr std::u32string_view BLANKS = U" \t\n\u00A0\u00AD\u034F\u1680\u2800\u3000\u3164\uFEFF";
  auto isIn = [letter](char32_t first, char32_t last) { return letter >= first && letter <= last; };
  return isIn(0x2000, 0x200F) || isIn(0x2028, 0x202F) || isIn(0x205F, 0x206F) || isIn(0xFE00, 0xFE0F) || BLANKS.find(letter) != BLANKS.npos;
}

// Replaces each run of blanks between two letters with `blank`, and removes blanks at both ends.
static std::string withBlanksAs(std::string_view blank, std::string_view text) {
  std::string result;
  bool isApart = false;
  for (size_t at = 0; at < text.size();) {
    char32_t letter = utf8::next(text, at);
    if (isBlank(letter)) {
      isApart = !result.empty();
      continue;
    }
    if (std::exchange(isApart, false)) result += blank;
    utf8::append(result, letter);
  }
  return result;
}

void WordFiltersInfo::initData(ByteReader table) {
  if (table.left() <= EMPTY_TABLE) return;
  Lists lists;
  table.record(lists);
  if (table.failed()) return logLine("the word filter breaks off");
  nameFilters_ = splitString(lists.names, ",");
  chatFilters_ = splitString(lists.chat, ",");
  nameFilters_.insert(nameFilters_.end(), chatFilters_.begin(), chatFilters_.end());
  for (auto& word : chatFilters_) word = withBlanksAs("", word);  // because filtChat() removes the blanks from a text before it searches
  std::erase(chatFilters_, "");
  wordFilters_.clear();
  for (auto& entry : splitString(lists.characters, ","))
    if (auto ends = splitStringToInt(entry, "-"); !ends.empty()) wordFilters_.push_back({ends[0], ends.size() > 1 ? ends[1] : ends[0]});
}

bool WordFiltersInfo::checkName(std::string_view name) const {
  auto holds = [&](const std::string& word) { return name.find(word) != name.npos; };
  if (std::ranges::any_of(nameFilters_, holds)) return false;
  for (size_t at = 0; at < name.size();)
    if (!checkWord(utf8::next(name, at))) return false;
  return true;
}

std::string_view WordFiltersInfo::objectionTo(std::string_view name) const {
  int length = utf8::length(name);
  if (length < 2) return "StartCreateRoleView.text1";
  if (length > 6) return "StartCreateRoleView.text2";
  return checkName(name) ? "" : "StartCreateRoleView.text3";
}

bool WordFiltersInfo::checkWord(char32_t character) const {
  if (character == 0 || character == BROKEN || character > LAST) return false;
  return std::ranges::none_of(wordFilters_, [&](const Range& range) { return character >= range.first && character <= range.last; });
}

// Forbidden words are also found if blanks are put between their letters. A text without forbidden words keeps single blanks; several in a
// row would push the speaker's name out of a scrolling line.
std::string WordFiltersInfo::filtChat(std::string_view text) const {
  std::string bare = withBlanksAs("", text);
  bool clean = !bare.empty();
  for (auto& word : chatFilters_)
    for (size_t at = 0; (at = bare.find(word, at)) != bare.npos; at += 2) bare.replace(at, word.size(), "**"), clean = false;
  return clean ? withBlanksAs(" ", text) : bare;
}
