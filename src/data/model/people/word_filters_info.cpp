#include "data/model/people/word_filters_info.h"

#include <algorithm>

#include "core/split.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

Model<WordFiltersInfo> models::wordFiltersInfo{Lasts::allRoles};

constexpr size_t EMPTY_TABLE = 128;                 // bytes; so short a table filters nothing
constexpr char32_t BROKEN = 0xFFFD, LAST = 0xFFFF;  // names hold nothing beyond, such as emoji

constexpr std::string_view WIDE_BLANK = "　";

static void removeBlanks(std::string& text) {
  std::erase_if(text, [](char letter) { return letter == ' ' || letter == '\n'; });
  for (size_t at = 0; (at = text.find(WIDE_BLANK, at)) != text.npos;) text.erase(at, WIDE_BLANK.size());
}

void WordFiltersInfo::initData(ByteReader table) {
  if (table.left() <= EMPTY_TABLE) return;
  Lists lists;
  table.record(lists);
  if (table.failed()) return logLine("the word filter breaks off");
  nameFilters_ = splitString(lists.names, ",");
  chatFilters_ = splitString(lists.chat, ",");
  nameFilters_.insert(nameFilters_.end(), chatFilters_.begin(), chatFilters_.end());
  for (auto& word : chatFilters_) removeBlanks(word);  // the texts that are compared hold none either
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

// Blanks hide no word. A text without any such word keeps them, one at a time: more would push what follows onto a line of its own.
std::string WordFiltersInfo::filtChat(std::string text) const {
  std::string bare = text;
  removeBlanks(bare);
  bool clean = !bare.empty();
  for (auto& word : chatFilters_)
    for (size_t at = 0; (at = bare.find(word, at)) != bare.npos; at += 2) bare.replace(at, word.size(), "**"), clean = false;
  if (!clean) return bare;
  for (size_t at = 0; (at = text.find(WIDE_BLANK, at)) != text.npos;) text.replace(at, WIDE_BLANK.size(), " ");
  std::ranges::replace(text, '\n', ' ');
  auto twice = std::ranges::unique(text, [](char a, char b) { return a == ' ' && b == ' '; });
  text.erase(twice.begin(), twice.end());
  size_t first = text.find_first_not_of(' ');
  return text.substr(first, text.find_last_not_of(' ') + 1 - first);
}
