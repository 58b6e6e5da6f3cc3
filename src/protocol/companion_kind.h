#pragma once
// The seven companions, with the numbers used in messages and tables: pet, mount, wings, god weapon, fairy, magic circle, dragon soul.
#include <array>

namespace CompanionKind {
enum Kind : int { none = 0, pet = 1, rider, wing, god, sprite, fazhen, longhun };
inline constexpr std::array<Kind, 7> ALL = {pet, rider, wing, god, sprite, fazhen, longhun};

constexpr bool isKnown(int number) { return number >= pet && number <= longhun; }
constexpr bool hasTalents(Kind kind) { return kind == pet || kind == rider; }
constexpr bool hasSpecialLooks(Kind kind) { return kind == pet || kind == rider || kind == wing || kind == fazhen; }
constexpr bool canHide(Kind kind) { return kind == fazhen || kind == longhun; }
}  // namespace CompanionKind
