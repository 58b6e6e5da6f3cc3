#include "data/model/hero/ling_mai_info.h"

#include <algorithm>

#include "core/events/goods.h"
#include "data/static/hero/lingmai_template.h"

Model<LingMaiInfo> models::lingMaiInfo;

void LingMaiInfo::setCurrentLevel(int level, int tries, int luck) {
  currentLevel = std::max(0, level);
  number = std::max(0, tries);
  luckyNum = std::max(0, luck);
  dispatch(GlobalEventType::playerInfo_lingMai);
}

bool LingMaiInfo::isComplete() const { return currentLevel >= allTemplates::lingmaiTemplateList->allPoints(); }

int LingMaiInfo::priceOfTry(int triesBefore) {
  constexpr int STEP = 2, MOST = 10;
  return std::clamp(STEP * (triesBefore - FREE_TRIES + 1), 0, MOST);
}
