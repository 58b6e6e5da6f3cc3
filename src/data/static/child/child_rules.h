#pragma once
// A child's attributes and combat power, computed from its records alone.
#include <array>
#include <map>

#include "data/static/hero/property_info.h"
#include "protocol/child.h"

struct ChildOutLookTemplateInfo;
using ChildValues = std::vector<PropertyInfo>;

std::array<int, ChildPiece::SLOTS> suitStages(const ChildPiece& piece);  // of the stone that fills each shape; 0: none does
bool isSuitActive(const ChildPiece& piece);
PropertyInfo stoneProperty(int stage, int level, int type);
ChildValues pieceProperties(const ChildPiece& piece);  // with its stones and an active suit
int64_t stoneMergeCost(int stage, int level);          // copper
constexpr int TOP_STONE_LEVEL = 10;

int topLookLevel(int kind);
const ChildOutLookTemplateInfo* childLookRow(int id, int sex, int level);

struct OwnLooks {  // the player's: stars by id
  std::map<int, int> circles, costumes;
};
int lookSuitLevel(const ChildOutLookTemplateInfo& look, const OwnLooks& own);  // -1: its suit does not count
ChildValues lookSuitAt(const ChildOutLookTemplateInfo& look, int level);
ChildValues lookSuits(const ChildInfoRecord& child, const OwnLooks& own);  // of all that it owns

int hurryPrice(int64_t secondsLeft, bool discounted);  // gold

ChildValues childBaseValues(const ChildInfoRecord& child, int stage, int level);  // by level and growth; not rounded
// With skills, looks and equipment. `suits`: what the suits of its looks add.
ChildValues childValues(const ChildInfoRecord& child, int stage, int level, const std::vector<ChildPiece>& pieces, ChildValues suits = {});
