#include "data/model/people/word_filters_info.h"

#include <algorithm>

#include "core/split.h"
#include "core/words.h"
#include "data/static/people/word_filter_lists.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "protocol/name_length.h"

Model<WordFiltersInfo> models::wordFiltersInfo{Lifetime::allRoles};

constexpr size_t EMPTY_TABLE_BYTES = 128;                                    // a table that is not longer contains no filters
constexpr char32_t INVALID_CHARACTER = 0xFFFD, MAX_NAME_CHARACTER = 0xFFFF;  // higher ones are emoji, for example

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
    char32_t letter = utf8::readCharacter(text, at);
    if (isBlank(letter)) {
      isApart = !result.empty();
      continue;
    }
    if (isApart) result += blank;
    isApart = false;
    utf8::append(result, letter);
  }
  return result;
}

void WordFiltersInfo::initData(ByteReader table) {
  if (table.bytesLeft() <= EMPTY_TABLE_BYTES) return;
  WordFilterLists lists;
  table.record(lists);
  if (table.hasFailed()) return logLine("the word filter breaks off");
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
  auto isInName = [&](const std::string& word) { return name.find(word) != name.npos; };
  if (std::ranges::any_of(nameFilters_, isInName)) return false;
  for (size_t at = 0; at < name.size();)
    if (!checkWord(utf8::readCharacter(name, at))) return false;
  return true;
}

std::string_view WordFiltersInfo::findNameErrorKey(std::string_view name) const {
  int length = utf8::length(name);
  if (length < NameLength::MIN) return Word::nameTooShort;
  if (length > NameLength::MAX) return Word::nameTooLong;
  return checkName(name) ? "" : Word::nameHasWrongCharacters;
}

bool WordFiltersInfo::checkWord(char32_t character) const {
  if (character == 0 || character == INVALID_CHARACTER || character > MAX_NAME_CHARACTER) return false;
  return std::ranges::none_of(wordFilters_, [&](const Range& range) { return character >= range.first && character <= range.last; });
}

// Forbidden words are also found if blanks are put between their letters. A text without forbidden words keeps single blanks; several in a
// row would push the speaker's name out of a scrolling line.
std::string WordFiltersInfo::filtChat(std::string_view text) const {
  std::string bare = withBlanksAs("", text);
  constexpr std::string_view STARS = "**";
  bool hasForbiddenWord = false;
  for (auto& word : chatFilters_)
    for (size_t at = bare.find(word); at != bare.npos; at = bare.find(word, at + STARS.size())) {
      bare.replace(at, word.size(), STARS);
      hasForbiddenWord = true;
    }
  return hasForbiddenWord ? bare : withBlanksAs(" ", text);
}
