#pragma once
// The attributes and combat power of a child companion, computed from its records alone.
#include <array>
#include <map>

#include "data/static/hero/property_info.h"
#include "protocol/child.h"

struct ChildOutLookTemplateInfo;
using ChildValues = std::vector<PropertyInfo>;

// The set bonus of a piece of equipment is active if its stones have the required shapes. Returns for each required shape the stage of the
// stone that has it; 0 = the piece lacks such a stone.
std::array<int, ChildPiece::SLOTS> suitStages(const ChildPiece& piece);
bool isSuitActive(const ChildPiece& piece);
PropertyInfo stoneProperty(int stage, int level, int type);
ChildValues pieceProperties(const ChildPiece& piece);  // including its stones and, if it is active, its set bonus
int64_t stoneMergeCost(int stage, int level);          // copper
constexpr int TOP_STONE_LEVEL = 10;

int topLookLevel(int kind);
const ChildOutLookTemplateInfo* childLookRow(int id, int sex, int level);

struct OwnLooks {  // the player's own magic circles and costumes: number of stars by id
  std::map<int, int> circles, costumes;
};
// A child's costume or magic circle has a set bonus if the player has the matching one. Returns the level of the bonus, or -1 without it.
int lookSuitLevel(const ChildOutLookTemplateInfo& look, const OwnLooks& own);
ChildValues lookSuitAt(const ChildOutLookTemplateInfo& look, int level);
ChildValues lookSuits(const ChildInfoRecord& child, const OwnLooks& own);  // sum of all these set bonuses of the child

int hurryPrice(int64_t secondsLeft, bool discounted);  // price in gold for ending a waiting time immediately

// The child's attributes without those from skills, costumes, magic circles and equipment. They are not rounded.
ChildValues childBaseValues(const ChildInfoRecord& child, int stage, int level);
// All attributes of the child, also those from skills, costumes, magic circles and equipment. `suits` is the result of lookSuits().
ChildValues childValues(const ChildInfoRecord& child, int stage, int level, const std::vector<ChildPiece>& pieces, ChildValues suits = {});
