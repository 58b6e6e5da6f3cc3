#pragma once
// The two kinds of guards that the team can call in the guard dungeon, with the numbers used in messages and tables.

namespace GuardKind {
enum Kind : int { none = 0, defender = 1, attacker = 2 };
inline constexpr Kind ALL[] = {defender, attacker};
}  // namespace GuardKind
