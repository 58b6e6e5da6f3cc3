#pragma once
// All texts shown to the player, by key: texts("DemonPanel.text12", minutes, seconds).
//
// The language pack res/data/yuyanbao.txt has one line for each text, "key=text". In a text, "\n" stands for a line break.
#include <string>
#include <string_view>

#include "engine/base/text.h"

std::string texts(std::string_view key);  // the text unchanged; if the key is missing, an empty string and one line in the log
std::string fillText(std::string_view key, const std::vector<TextValue>& values);
// Replaces each "%s" of the text by the next of the given values.
template <class First, class... More>
std::string texts(std::string_view key, const First& first, const More&... more) {
  return fillText(key, {TextValue(first), TextValue(more)...});
}

std::string numeral(int number);   // "一" to "十五", digits beyond
std::string stageText(int stage);  // rank and star, with three stars to a rank: 4 is "二阶1星"

// Amounts in units of ten thousand, cut after a number of decimals: 123456 is "12.3万" with one decimal, and "12万" with none.
inline constexpr size_t ALL_DECIMALS = 4;
enum class Shorten { never, fromTenThousand, aboveTenThousand, always };  // aboveTenThousand leaves exactly "10000" as it is
std::string amountText(int64_t amount, size_t decimals = 1, Shorten when = Shorten::fromTenThousand);

// Longer help texts and rules, by an id in digits: descriptions("10059"). Empty if the id is unknown.
std::string descriptions(std::string_view id);

// The language pack and the descriptions are read on first use. These functions replace them, after an update or in tests.
void readTexts(std::string_view pack);
void readDescriptions(std::string_view file);
void clearTexts();

// Format of the file that contains the texts for descriptions(), used for reading and for writing.
struct DescriptionFile {
  struct Entry {
    std::string id, text;
  };
  std::vector<Entry> entries;
  void fields(auto& io) {
    io.template list<int32_t>(entries, [](auto& each, Entry& entry) { each.text(entry.id).text(entry.text); });
  }
};
