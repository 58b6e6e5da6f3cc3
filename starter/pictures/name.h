#pragma once
// What a picture's name tells about it: the words in it, its number, and a colour and a chance that always stay the same.
#include <algorithm>
#include <iterator>
#include <string>
#include <string_view>

#include "pictures/colour.h"

namespace art {

class Name {
 public:
  explicit Name(std::string_view text);
  const std::string& text() const { return text_; }  // in lower case
  unsigned hash() const { return hash_; }
  int number() const { return number_; }  // the last number in the name, or 0
  Name afterFolder() const;

  // How well the best of these words fits: a longer one better, of equals the later one, since a name ends with what it names.
  size_t match(std::string_view words) const;
  bool has(std::string_view words) const { return match(words) > 0; }
  Colour accent() const;  // the colour that the name asks for, else one by its hash

 private:
  std::string text_;
  unsigned hash_ = 2166136261u;
  int number_ = 0;
};

// The row whose `words` fit the name best; nullptr when none has a word of it. Of equals the first wins.
template <class Rows>
auto bestMatch(const Rows& rows, const Name& name) {
  auto best =
      std::max_element(std::begin(rows), std::end(rows), [&](auto& a, auto& b) { return name.match(a.words) < name.match(b.words); });
  return name.has(best->words) ? &*best : nullptr;
}

}  // namespace art
