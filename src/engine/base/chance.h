#pragma once
// Uniformly distributed random numbers. Tests set the seed.
#include <cstddef>
#include <cstdint>
#include <iterator>
#include <utility>

namespace chance {
void seed(uint64_t seed);
double fraction();                                              // [0, 1)
int64_t integer(int64_t from, int64_t to);                      // both ends included
int64_t integerForKey(uint64_t key, int64_t from, int64_t to);  // always the same number for the same key, on every machine

// One of the entries of a list that is not empty.
template <class List>
auto& pick(List& list) {
  return list[static_cast<size_t>(integer(0, std::ssize(list) - 1))];
}
template <class List>
void shuffle(List& list) {
  for (size_t count = std::size(list); count > 1; --count)
    std::swap(list[count - 1], list[static_cast<size_t>(integer(0, static_cast<int64_t>(count) - 1))]);
}
}  // namespace chance
