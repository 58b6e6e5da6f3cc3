#pragma once
// Invents the values of a message for the fuzzer, one by one: mostly values that mean something to the client, sometimes extremes.
#include <optional>
#include <random>
#include <set>
#include <vector>

#include "engine/base/bytes.h"

namespace tour {

class RandomSource {
 public:
  explicit RandomSource(uint64_t seed) : source_(seed) {}
  int64_t between(int64_t from, int64_t to) { return from + static_cast<int64_t>(source_() % static_cast<uint64_t>(to - from + 1)); }
  bool percent(int chance) { return between(0, 99) < chance; }
  template <class Items>
  auto oneOf(const Items& items) {
    return *std::next(std::begin(items), between(0, std::ssize(items) - 1));
  }
  template <class Item>
  Item oneOf(std::initializer_list<Item> items) {
    return oneOf<std::initializer_list<Item>>(items);
  }

 private:
  std::mt19937_64 source_;
};

class ValueFuzzer : public ValueSource {
 public:
  explicit ValueFuzzer(RandomSource& random);
  // Begins a message. Its right values come from `sample`, a real message, or are invented if `sample` is empty. One of the numbers in
  // `percentChoices` is chosen as the percentage of wrong values.
  void begin(std::string sample, std::initializer_list<int> percentChoices);
  void collectIdsOnMap();                                        // they are used even after the figures have gone
  const std::string& sentValues() const { return sentValues_; }  // all values since begin(), for the journal

  int64_t number(size_t width) override;
  int64_t count(size_t width) override;
  std::string text(size_t width) override;
  int64_t randomKey();  // a key of some data table
  std::string randomText();

 private:
  std::optional<int64_t> readSample(size_t width);
  int64_t extremeNumber(size_t width);
  int64_t plausibleNumber(size_t width);
  int64_t logValue(int64_t value);
  void rememberNumber(int64_t number);

  RandomSource& random_;
  std::string sample_, sentValues_;
  ByteReader sampleReader_;
  int wrongPercent_ = 0;                         // percentage of wrong values in this message
  std::vector<std::vector<int64_t>> tableKeys_;  // the keys of each data table
  std::vector<int64_t> recentNumbers_;           // recent ids of figures and items, and numbers from real messages
};

}  // namespace tour
