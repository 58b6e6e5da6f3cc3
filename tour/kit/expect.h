#pragma once
// Assertions for the end-to-end scenarios of the tour. EXPECT waits up to two seconds for its condition, then records a failure and lets
// the scenario go on. UNTIL waits half a minute, or the given number of seconds, and aborts the scenario on a timeout.
#include <functional>
#include <string>
#include <type_traits>

#include "engine/base/text.h"
#include "tour/kit/leg.h"

#define EXPECT(...) ::tour::expect([&] { return static_cast<bool>(__VA_ARGS__); }, [] { return std::string(#__VA_ARGS__); })
#define EXPECT_EQ(found, wanted)                      \
  ::tour::expect([&] { return (found) == (wanted); }, \
                 [&] { return #found " to be " + ::tour::printed(wanted) + ", but it is " + ::tour::printed(found); })
#define UNTIL(condition, ...) ::tour::until(#condition, [&] { return static_cast<bool>(condition); } __VA_OPT__(, ) __VA_ARGS__)

namespace tour {

constexpr double PATIENCE = 30;  // seconds after which waiting is given up

void expect(const std::function<bool()>& holds, const std::function<std::string()>& what, Line line = Line::current());
void until(const std::string& what, const std::function<bool()>& reached, double seconds = PATIENCE, Line line = Line::current());

template <class Value>
std::string printed(const Value& value) {
  if constexpr (std::is_enum_v<Value>) return std::to_string(static_cast<int64_t>(value));
  else return TextValue(value).text();
}

}  // namespace tour
