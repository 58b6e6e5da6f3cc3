#pragma once
// The word filter for player names and chat messages.
#include <string>
#include <string_view>
#include <vector>

#include "data/model/model.h"
#include "engine/base/bytes.h"

class WordFiltersInfo {
 public:
  void initData(ByteReader table);
  bool checkName(std::string_view name) const;                     // whether nothing in the name is forbidden; ignores its length
  std::string_view findNameErrorKey(std::string_view name) const;  // why a name, or its length, is refused; "" = allowed
  std::string filtChat(std::string_view text) const;               // returns the text in one line, with forbidden words replaced by "**"

 private:
  struct Range {
    int64_t first, last;
  };
  bool checkWord(char32_t character) const;
  std::vector<std::string> nameFilters_, chatFilters_;
  std::vector<Range> wordFilters_;
};

namespace models {
extern Model<WordFiltersInfo> wordFiltersInfo;
}
