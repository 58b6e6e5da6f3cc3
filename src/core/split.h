#pragma once
// Parses lists in text form, as used in data tables and some messages.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/geometry.h"

// Every single character of `separators` is a separator. Empty pieces are left out.
std::vector<std::string> splitString(std::string_view text, std::string_view separators);
std::vector<int64_t> splitStringToInt(std::string_view text, std::string_view separators);  // leaves out pieces that are not numbers
std::optional<int64_t> toNumber(std::string_view text);  // truncates a fraction; nullopt if the text is not a number
std::optional<double> toFraction(std::string_view text);

Point changeStrToPoint(std::string_view text);                                // "10,20"; (0, 0) for anything else
std::vector<Point> changeStrToPointList(std::string_view text);               // "10,20|30,40"
std::vector<std::vector<int64_t>> changeStrToIntList(std::string_view text);  // "1,2|3,4"

// Groups of items: ";" separates the groups, "|" the items. An item with commas becomes a list of numbers, any other stays a text.
using TextOrNumbers = std::variant<std::string, std::vector<int64_t>>;
std::vector<std::vector<TextOrNumbers>> changeStr1(std::string_view text);  // "a|1,2;3"
std::vector<int64_t> numbersOf(const TextOrNumbers& item);                  // an item without commas, such as "3", gives one number

// Decodes URL-encoded texts in server replies: "%E5%8C%BA".
std::string unescape(std::string_view text);
