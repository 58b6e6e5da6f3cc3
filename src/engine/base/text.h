#pragma once
// UTF-8 by characters, and texts with placeholders.
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace utf8 {
int length(std::string_view text);                                  // characters
std::string part(std::string_view text, int from, int count = -1);  // by characters, from 0; -1 = to the end
char32_t next(std::string_view text, size_t& at);                   // reads one character and moves on; a broken byte gives U+FFFD
void append(std::string& text, char32_t character);
std::string valid(std::string text);  // broken bytes replaced; costs nothing for good text
}  // namespace utf8

// One value for a placeholder: a text, a whole number exactly, a fraction with up to 14 digits.
class TextValue {
 public:
  TextValue(std::string_view text) : text_(text) {}
  TextValue(const std::string& text) : text_(text) {}
  TextValue(const char* text) : text_(text) {}
  TextValue(std::integral auto number) : text_(std::to_string(number)) {}
  TextValue(std::floating_point auto number) : text_(fraction(static_cast<double>(number))) {}
  const std::string& text() const { return text_; }

 private:
  static std::string fraction(double number);
  std::string text_;
};
std::string fillPlaceholders(std::string_view text, const std::vector<TextValue>& values);
// Fills each "%s" ("%d" and "%%" too) in order; missing values leave nothing.
template <class... Values>
std::string filled(std::string_view text, const Values&... values) {
  return fillPlaceholders(text, {TextValue(values)...});
}

// Even chances. Tests set the seed.
namespace chance {
void seed(uint64_t seed);
double fraction();                                        // [0, 1)
int64_t whole(int64_t from, int64_t to);                  // both ends included
int64_t settled(uint64_t key, int64_t from, int64_t to);  // the same for the same key, here and on every other machine
}  // namespace chance
