#pragma once
// The word filter for player names and chat messages.
#include <string>
#include <string_view>
#include <vector>

#include "data/model/model.h"
#include "engine/base/bytes.h"

class WordFiltersInfo {
 public:
  static constexpr int TABLE = 1;  // number of this table in the file of the data tables
  struct Lists {                   // format of the table; the entries of each text are separated by commas
    std::string names, chat;       // forbidden words: `names` applies to names only, `chat` to names and messages
    std::string characters;        // code points and ranges that are forbidden in names, such as "5,8-12"
    void fields(auto& io) {
      int32_t unused = 0;
      io.int32(unused).int32(unused).longText(names).int32(unused).longText(chat).int32(unused).longText(characters);
    }
  };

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
