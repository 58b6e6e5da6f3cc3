#pragma once
// How many characters a name has that a player chooses: for a hero, a child, a guild or the three of an oath.

namespace NameLength {
inline constexpr int MIN = 2, MAX = 6;
constexpr bool isAllowed(int length) { return length >= MIN && length <= MAX; }
}  // namespace NameLength
