/*
 * Stores the progress of the spirit vein and computes the price of the next try.
 */
#include "data/model/hero/ling_mai_info.h"

#include <algorithm>

#include "core/events/goods.h"
#include "data/static/hero/lingmai_template.h"

Model<LingMaiInfo> models::lingMaiInfo;

void LingMaiInfo::setCurrentLevel(int level, int tries, int newLuck) {
  currentLevel = std::max(0, level);
  number = std::max(0, tries);
  luckyNum = std::max(0, newLuck);
  dispatch(GlobalEventType::playerInfo_lingMai);
}

bool LingMaiInfo::isComplete() const { return currentLevel >= allTemplates::lingmaiTemplateList->maxPoints(); }

int LingMaiInfo::tryPrice(int triesBefore) {
  constexpr int PRICE_STEP = 2, MAX_PRICE = 10;
  // With 2 tries made, 2 * (2 - 3 + 1) = 0 is still free; 3 cost 2 gold, and from 7 on the price
  // stays at 10.
  return std::clamp(PRICE_STEP * (triesBefore - FREE_TRIES + 1), 0, MAX_PRICE);
}
