#pragma once
// Every text that a player reads, by key: texts("DemonPanel.text12", minutes, seconds).
//
// The language pack is res/data/yuyanbao.txt: a line for each text, "key=text", where \n breaks the line.
#include <string>
#include <string_view>

#include "engine/base/text.h"

std::string texts(std::string_view key);  // as it stands; "" and one line in the log if there is none
std::string fillText(std::string_view key, const std::vector<TextValue>& values);
// Fills each "%s" in order.
template <class First, class... More>
std::string texts(std::string_view key, const First& first, const More&... more) {
  return fillText(key, {TextValue(first), TextValue(more)...});
}

std::string numeral(int number);   // "一" to "十五", digits beyond
std::string stageText(int stage);  // three steps make a stage: 4 is "二阶1星"

// Longer help and rules by number, a text of digits: descriptions("10059"). "" if there is none.
std::string descriptions(std::string_view id);

// Both files are read on first use. These read them anew: after an update, or in a test from memory.
void readTexts(std::string_view pack);
void readDescriptions(std::string_view file);
void forgetTexts();

// The description file; what writes it and what reads it share this.
struct DescriptionFile {
  struct Entry {
    std::string id, text;
  };
  std::vector<Entry> entries;
  void fields(auto& io) {
    io.template list<int32_t>(entries, [](auto& each, Entry& entry) { each.text(entry.id).text(entry.text); });
  }
};
