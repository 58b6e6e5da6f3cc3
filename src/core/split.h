#pragma once
// Lists written as text, as data tables and some messages carry them.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/geometry.h"

// Each character of `separators` separates on its own; there are no empty pieces.
std::vector<std::string> splitString(std::string_view text, std::string_view separators);
std::vector<int64_t> splitStringToInt(std::string_view text, std::string_view separators);  // other pieces are left out
std::optional<int64_t> toNumber(std::string_view text);  // a fraction is cut off; none for anything but a number
std::optional<double> toFraction(std::string_view text);

Point changeStrToPoint(std::string_view text);                                // "10,20"; (0, 0) for anything else
std::vector<Point> changeStrToPointList(std::string_view text);               // "10,20|30,40"
std::vector<std::vector<int64_t>> changeStrToIntList(std::string_view text);  // "1,2|3,4"

// Groups of items: "a|1,2;3". An item with commas is a list of numbers, any other stays a text.
using TextOrNumbers = std::variant<std::string, std::vector<int64_t>>;
std::vector<std::vector<TextOrNumbers>> changeStr1(std::string_view text);
std::vector<int64_t> numbersOf(const TextOrNumbers& item);  // the text "3" is the one number 3

// A server's replies escape texts as a web address does: "%E5%8C%BA".
std::string unescape(std::string_view text);
