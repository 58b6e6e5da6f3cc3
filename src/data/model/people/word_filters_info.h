#pragma once
// Which names players may choose and what they may say: models::wordFiltersInfo->checkName(name).
#include <string>
#include <string_view>
#include <vector>

#include "data/model/model.h"
#include "engine/base/bytes.h"

class WordFiltersInfo {
 public:
  static constexpr int TABLE = 1;  // its number in the file of the data tables
  struct Lists {                   // as the table holds them, each separated by commas
    std::string names, chat;       // words: never in names, never at all
    std::string characters;        // code points and ranges that no name may hold: "5,8-12"
    void fields(auto& io) {
      int32_t unused = 0;
      io.int32(unused).int32(unused).longText(names).int32(unused).longText(chat).int32(unused).longText(characters);
    }
  };

  void initData(ByteReader table);
  bool checkName(std::string_view name) const;                // the length is for the screen to judge
  std::string_view objectionTo(std::string_view name) const;  // also to its length: a key of the texts; "" = none
  std::string filtChat(std::string_view text) const;          // in one line, bad words as "**"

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
