#pragma once
// The attributes and combat power of a child companion, computed from its records alone.
#include <array>
#include <map>

#include "data/static/hero/outfit_template.h"
#include "data/static/hero/property_info.h"
#include "protocol/child.h"

using ChildProperties = std::vector<PropertyInfo>;

// The set bonus of a piece of equipment is active if its stones have the required shapes. Returns for each required shape the stage of the
// stone that has it; 0 = the piece lacks such a stone.
std::array<int, ChildPiece::STONE_SLOTS> suitStages(const ChildPiece& piece);
bool isSuitActive(const ChildPiece& piece);
PropertyInfo stoneProperty(int stage, int level, int type);
ChildProperties pieceProperties(const ChildPiece& piece);  // including its stones and, if it is active, its set bonus
int64_t stoneMergeCost(int stage, int level);              // copper
constexpr int MAX_STONE_LEVEL = 10;

int maxLookLevel(ChildOutLookTemplateInfo::Type kind);
const ChildOutLookTemplateInfo* childLookRow(int id, int sex, int level);

struct OwnLooks {  // the player's own magic circles and costumes: number of stars by id
  std::map<int, int> circles, costumes;
};
// A child's costume or magic circle has a set bonus if the player has the matching one. Returns the level of the bonus, or -1 without it.
// `isOwned`: the child has the look.
int lookSuitLevel(const ChildOutLookTemplateInfo& look, bool isOwned, const OwnLooks& ownLooks);
ChildProperties lookSuitBonus(const ChildOutLookTemplateInfo& look, int level);
ChildProperties lookSuitBonuses(const ChildInfoRecord& child, const OwnLooks& ownLooks);  // sum of all these set bonuses of the child

int skipWaitPrice(int64_t secondsLeft, bool discounted);  // in gold

// The child's attributes without those from skills, costumes, magic circles and equipment. They are not rounded.
ChildProperties childBaseProperties(const ChildInfoRecord& child, int stage, int level);
// All attributes of the child, also those from skills, costumes, magic circles and equipment. `suits` is the result of lookSuitBonuses().
ChildProperties childProperties(const ChildInfoRecord& child, int stage, int level, const std::vector<ChildPiece>& pieces,
                                ChildProperties suits = {});
