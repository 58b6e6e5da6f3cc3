#pragma once
// What a picture's name says about the picture: its words, its number, and a colour and random values that depend only on the name.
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

  // Returns how well the best of these words fits, or 0 if the name contains none of them. Longer words fit better. Of equally long words,
  // the one that comes later in the name fits better, because names end with the thing that they name.
  size_t match(std::string_view words) const;
  bool has(std::string_view words) const { return match(words) > 0; }
  Colour accent() const;  // the colour that a word in the name means, otherwise one that depends on the hash

 private:
  std::string text_;
  unsigned hash_ = 2166136261u;
  int number_ = 0;
};

// Returns the row whose `words` fit the name best; if several fit equally well, the first. Returns nullptr if the name contains none of
// the words.
template <class Rows>
auto bestMatch(const Rows& rows, const Name& name) {
  auto best =
      std::max_element(std::begin(rows), std::end(rows), [&](auto& a, auto& b) { return name.match(a.words) < name.match(b.words); });
  return name.has(best->words) ? &*best : nullptr;
}

}  // namespace art
