#pragma once
#include <cstdint>
#include <string>

// The table of the word filter, which is a single record instead of rows. The entries of each text are separated by commas.
struct WordFilterLists {
  static constexpr int TABLE = 1;  // number of this table in the file of the data tables
  std::string names, chat;         // forbidden words: `names` applies to names only, `chat` to names and messages
  std::string characters;          // code points and ranges that are forbidden in names, such as "5,8-12"
  void fields(auto& io) {
    int32_t unused = 0;
    io.int32(unused).int32(unused).longText(names).int32(unused).longText(chat).int32(unused).longText(characters);
  }
};
