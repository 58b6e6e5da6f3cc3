#pragma once
// The seven companions, with the numbers used in messages and tables: pet, mount, wings, god weapon, fairy, magic circle, dragon soul.
#include <array>

namespace CompanionKind {
enum : int { pet = 1, rider, wing, god, sprite, fazhen, longhun };
inline constexpr std::array<int, 7> ALL = {pet, rider, wing, god, sprite, fazhen, longhun};

constexpr bool isKnown(int kind) { return kind >= pet && kind <= longhun; }
constexpr bool hasTalents(int kind) { return kind == pet || kind == rider; }
constexpr bool hasSpecialLooks(int kind) { return kind == pet || kind == rider || kind == wing || kind == fazhen; }
constexpr bool canHide(int kind) { return kind == fazhen || kind == longhun; }
}  // namespace CompanionKind
