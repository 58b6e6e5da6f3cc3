/*
 * Combines the levels in the treasure model with the pieces in the bag to tell whether treasures
 * can rise a level.
 */
#include "features/treasures/treasure_rules.h"

#include <algorithm>

#include "data/model/goods/fabao_info.h"
#include "data/static/goods/fabao_template.h"
#include "guide/red_dots/bag_tally.h"

int64_t countPiecesInBag(const FabaoTemplateInfo& treasure) { return BagTally::ofTemplate(treasure.needItemId); }

bool hasMaxLevel(const FabaoTemplateInfo& treasure) { return models::fabaoInfo->getLevel(treasure.id) >= FabaoTemplateInfo::MAX_LEVEL; }

bool canUpgrade(const FabaoTemplateInfo& treasure) {
  return !hasMaxLevel(treasure) && countPiecesInBag(treasure) >= FabaoTemplateInfo::PIECES_PER_LEVEL;
}

// The count column is a running total, so a price is a difference: totals of 10 and 30 make the
// step cost 20. Without a next row, no upgrade exists.
bool hasAffordableUpgrade() {
  return std::ranges::any_of(allTemplates::fabaoTemplateList->getTemplates(), [](auto& treasure) {
    int64_t level = models::fabaoInfo->getLevel(treasure.id);
    auto* now = allTemplates::fabaoLevelTemplateList->getTemplate(level);
    auto* next = allTemplates::fabaoLevelTemplateList->getTemplate(level + 1);
    return next && countPiecesInBag(treasure) >= next->count - (now ? now->count : 0);
  });
}
