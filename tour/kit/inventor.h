#pragma once
// Invents the values of a message for the fuzzer, one by one: mostly values that mean something to the client, sometimes extremes.
#include <optional>
#include <random>
#include <set>
#include <vector>

#include "engine/base/bytes.h"

namespace tour {

class Dice {
 public:
  explicit Dice(uint64_t seed) : source_(seed) {}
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

class Inventor : public ValueSource {
 public:
  explicit Inventor(Dice& dice);
  // Begins a message. Its right values come from `sample`, a real message, or are invented if `sample` is empty. One of the numbers in
  // `malice` is chosen as the percentage of wrong values.
  void begin(std::string sample, std::initializer_list<int> malice);
  void lookAround();  // notes the ids of the figures on the map, and uses them even after the figures have gone
  const std::string& told() const { return told_; }  // all values since begin(), for the journal

  int64_t number(size_t width) override;
  int64_t count(size_t width) override;
  std::string text(size_t width) override;
  int64_t anyKey();  // a key of some data table
  std::string anyText();

 private:
  std::optional<int64_t> ofSample(size_t width);
  int64_t extreme(size_t width);
  int64_t meaningful(size_t width);
  int64_t tell(int64_t value);
  void keepInMind(int64_t number);

  Dice& dice_;
  std::string sample_, told_;
  ByteReader real_;
  int malice_ = 0;                          // percentage of wrong values in this message
  std::vector<std::vector<int64_t>> keys_;  // the keys of each data table
  std::vector<int64_t> lately_;             // recent ids of figures and items, and numbers from real messages
};

}  // namespace tour
