/*
 * Turns a name into a lower-case text, an FNV-1a hash and a number once, in the constructor, so
 * that match and accent can work from these fixed values.
 */
#include "pictures/name.h"

#include <cstdlib>

namespace art {

Name::Name(std::string_view text) : text_(text) {
  for (char& c : text_) {
    if (c >= 'A' && c <= 'Z') c = static_cast<char>(c + 32);
    hash_ = (hash_ ^ static_cast<unsigned char>(c)) * 16777619u;
  }
  size_t stem = text_.rfind('.');
  // Searches backwards from the last dot, so digits in an extension do not count: `a12.mp3` gives
  // 12. If digits open the name, `before` is npos and the unsigned arithmetic wraps to the right
  // values. Eight digits at most keep atoi within int.
  size_t last = text_.find_last_of("0123456789", stem);
  if (last == std::string::npos) return;
  size_t before = text_.find_last_not_of("0123456789", last);
  number_ = std::atoi(text_.substr(before + 1, std::min<size_t>(last - before, 8)).c_str());
}

Name Name::afterFolder() const { return Name(std::string_view(text_).substr(text_.rfind('/') + 1)); }

size_t Name::match(std::string_view words) const {
  size_t best = 0;
  while (!words.empty()) {
    std::string_view word = words.substr(0, words.find(' '));
    words.remove_prefix(std::min(words.size(), word.size() + 1));
    size_t at = text_.rfind(word);
    // The position is capped at 255, so one more byte of length always outweighs it: `red` at 4
    // scores 3 * 256 + 4 = 772.
    if (at != std::string::npos) best = std::max(best, word.size() * 256 + std::min<size_t>(at, 255));
  }
  return best;
}

Colour Name::accent() const {
  struct Row {
    const char* words;
    Colour colour;
  };
  static constexpr Row NAMED_COLOURS[] = {{"red chi 红 赤", vermilion},
                                          {"blue lan 蓝 钻石 碎钻", azure},
                                          {"green bi_ 绿 碧 青", jade},
                                          {"purple 紫", violet},
                                          {"gold yellow 金 黄 绑钻 冠军 霸主", gold}};
  static constexpr Colour OTHER_COLOURS[] = {jade, azure, violet, vermilion, gold, leaf, clay};
  const Row* row = bestMatch(NAMED_COLOURS, *this);
  return row ? row->colour : OTHER_COLOURS[(hash_ >> 8) % std::size(OTHER_COLOURS)];
}

}  // namespace art
