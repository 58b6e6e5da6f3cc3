#pragma once
// Functions for UTF-8 text, and texts with placeholders.
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace utf8 {
int length(std::string_view text);  // in characters
// `from` (counted from 0) and `count` are in characters; -1 = to the end.
std::string substring(std::string_view text, int from, int count = -1);
char32_t readCharacter(std::string_view text, size_t& at);  // reads one character and advances `at`; an invalid byte gives U+FFFD
void append(std::string& text, char32_t character);
std::string replaceInvalid(std::string text);  // replaces invalid bytes; valid text is returned without a copy
}  // namespace utf8

// The value of a placeholder: a text, an exact whole number, or a fraction with up to 14 digits.
class TextValue {
 public:
  TextValue(std::string_view text) : text_(text) {}
  TextValue(const std::string& text) : text_(text) {}
  TextValue(const char* text) : text_(text) {}
  TextValue(std::integral auto number) : text_(std::to_string(number)) {}
  template <class Enum>
    requires std::is_enum_v<Enum>
  TextValue(Enum value) : TextValue(static_cast<int64_t>(value)) {}
  TextValue(std::floating_point auto number) : text_(fraction(static_cast<double>(number))) {}
  const std::string& text() const { return text_; }

 private:
  static std::string fraction(double number);
  std::string text_;
};
std::string fillPlaceholders(std::string_view text, const std::vector<TextValue>& values);
// Replaces each "%s" and "%d" by the next value, and "%%" by "%". A placeholder without a value is removed.
template <class... Values>
std::string formatText(std::string_view text, const Values&... values) {
  return fillPlaceholders(text, {TextValue(values)...});
}
