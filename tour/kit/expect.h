#pragma once
// Assertions for the end-to-end scenarios of the tour. EXPECT_SOON waits up to two seconds for its condition, then records a failure and
// lets the scenario go on. WAIT_UNTIL waits half a minute, or the given number of seconds, and aborts the scenario on a timeout.
#include <functional>
#include <string>
#include <type_traits>

#include "engine/base/text.h"
#include "tour/kit/scenario.h"

#define EXPECT_SOON(...) ::tour::expect([&] { return static_cast<bool>(__VA_ARGS__); }, [] { return std::string(#__VA_ARGS__); })
#define EXPECT_SOON_EQ(actual, wanted)                 \
  ::tour::expect([&] { return (actual) == (wanted); }, \
                 [&] { return #actual " to be " + ::tour::printed(wanted) + ", but it is " + ::tour::printed(actual); })
#define WAIT_UNTIL(condition, ...) ::tour::waitUntil(#condition, [&] { return static_cast<bool>(condition); } __VA_OPT__(, ) __VA_ARGS__)

namespace tour {

constexpr double WAIT_TIMEOUT_SECONDS = 30;

void expect(const std::function<bool()>& holds, const std::function<std::string()>& describeExpectation,
            SourceLine line = SourceLine::current());
void waitUntil(const std::string& condition, const std::function<bool()>& reached, double seconds = WAIT_TIMEOUT_SECONDS,
               SourceLine line = SourceLine::current());

template <class Value>
std::string printed(const Value& value) {
  if constexpr (std::is_enum_v<Value>) return std::to_string(static_cast<int64_t>(value));
  else return TextValue(value).text();
}

}  // namespace tour
