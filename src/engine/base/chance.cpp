/*
 * Draws from one generator, which is seeded by the system at its first use and which seed()
 * restarts for a repeatable sequence. integerForKey() leaves it alone and computes its number from
 * the key.
 */
#include "engine/base/chance.h"

#include <random>

namespace chance {
namespace {
std::mt19937_64& source() {
  static std::mt19937_64 source{std::random_device{}()};
  return source;
}
}  // namespace

void seed(uint64_t seed) { source().seed(seed); }
// Keeps the upper 53 bits, as many as a double holds exactly, so the result cannot round up to 1.
double fraction() { return static_cast<double>(source()() >> 11) * 0x1.0p-53; }

int64_t integer(int64_t from, int64_t to) {
  if (from > to) std::swap(from, to);
  uint64_t span = static_cast<uint64_t>(to) - static_cast<uint64_t>(from) + 1;  // 0 = the full range of 64 bits
  if (span == 0) return static_cast<int64_t>(source()());
  // Draws again below `uneven`, otherwise the lowest numbers would come more often.
  uint64_t uneven = (0 - span) % span, drawn = source()();
  while (drawn < uneven) drawn = source()();
  return static_cast<int64_t>(static_cast<uint64_t>(from) + drawn % span);
}

// Unlike integer(), this does not swap the ends: `from` must not exceed `to`.
int64_t integerForKey(uint64_t key, int64_t from, int64_t to) {
  uint64_t mixed = (key + 1) * 0x9E3779B97F4A7C15;
  mixed = (mixed ^ mixed >> 32) * 0xD6E8FEB86659FD93;
  return from + static_cast<int64_t>((mixed >> 32) % static_cast<uint64_t>(to - from + 1));
}
}  // namespace chance
