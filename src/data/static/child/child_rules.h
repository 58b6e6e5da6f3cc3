#pragma once
// A child's attributes and combat power, computed from its records alone.
#include <array>
#include <map>

#include "data/static/hero/property_info.h"
#include "protocol/child.h"

struct ChildOutLookTemplateInfo;
using ChildValues = std::vector<PropertyInfo>;

// A piece has a set bonus (suit), which is active if its stones have the required shapes. Returns for each of these shapes the stage of the
// stone that has it; 0 = the piece lacks such a stone.
std::array<int, ChildPiece::SLOTS> suitStages(const ChildPiece& piece);
bool isSuitActive(const ChildPiece& piece);
PropertyInfo stoneProperty(int stage, int level, int type);
ChildValues pieceProperties(const ChildPiece& piece);  // including its stones and, if it is active, its suit
int64_t stoneMergeCost(int stage, int level);          // copper
constexpr int TOP_STONE_LEVEL = 10;

int topLookLevel(int kind);
const ChildOutLookTemplateInfo* childLookRow(int id, int sex, int level);

struct OwnLooks {  // the player's own looks: number of stars by id
  std::map<int, int> circles, costumes;
};
int lookSuitLevel(const ChildOutLookTemplateInfo& look, const OwnLooks& own);  // -1 if the player does not have the matching look
ChildValues lookSuitAt(const ChildOutLookTemplateInfo& look, int level);
ChildValues lookSuits(const ChildInfoRecord& child, const OwnLooks& own);  // sum for all looks of the child

int hurryPrice(int64_t secondsLeft, bool discounted);  // price in gold for ending a waiting time at once

ChildValues childBaseValues(const ChildInfoRecord& child, int stage, int level);  // without skills, looks and equipment; not rounded
// Includes skills, looks and equipment. `suits` is what the suits of its looks add: see lookSuits().
ChildValues childValues(const ChildInfoRecord& child, int stage, int level, const std::vector<ChildPiece>& pieces, ChildValues suits = {});
